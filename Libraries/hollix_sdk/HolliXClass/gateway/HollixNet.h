#pragma once

#include "hollix_sdk/HolliXClass/gateway/GatewayClient.h"

/// The SDK's own client of the gateways: configuration, house ads and their files, levels, behaviour and retention.
class HollixNet : public hollix::GatewayClient {
public:
    static HollixNet* getInstance();

private:
    HollixNet();
};
