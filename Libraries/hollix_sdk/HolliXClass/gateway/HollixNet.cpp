#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"

#include "json/Value.h"

namespace {

bool saysYes(const std::string& answer) {
    return json::parse(answer)["status"].asNumber() == 1;
}

constexpr hollix::GatewayAction Actions[] = {
    {NET_ACT_HOUSE_AD_LIST, "house_ad", "/newPush/www/wwwroot/gateway.php?act=106&data=", saysYes},
    {NET_ACT_HOUSE_AD_SHOW, "house_ad", "/newPush/www/wwwroot/gateway.php?act=105&data=", saysYes},
    {NET_ACT_HOUSE_AD_CLICK, "house_ad", "/newPush/www/wwwroot/gateway.php?act=105&data=", saysYes},
    {NET_ACT_HOUSE_AD_TRACKING, "ad_tracking", "/adtrack/www/wwwroot/push/tracking.php?", saysYes},
    {NET_ACT_BEHAVIOR_USER, "general", "/other/www/wwwroot/gateway.php?act=501&data="},
    {NET_ACT_BEHAVIOR_GAME_OUT, "general", "/other/www/wwwroot/gateway.php?act=502&data="},
    {NET_ACT_BEHAVIOR_LEVEL, "general", "/other/www/wwwroot/gateway.php?act=503&data="},
    {NET_ACT_SERVER_CONFIG, "ad_account", "/adsaccount/www/gateway.php?act=105&data="},
    {NET_ACT_AD_POSITION, "general", "/other/www/wwwroot/testAdPos.php?"},
    {NET_ACT_AD_POSITION_DAY, "general", "/other/www/wwwroot/testAdPosDay.php?"},
    {NET_ACT_LEVEL_QUERY, "level_statistics", "/vizirudu/selfpush/gameframe/www/wwwroot/gateway.php?act=203&data=["},
    {NET_ACT_LEVEL_INFO, "level_statistics", "/vizirudu/selfpush/gameframe/www/wwwroot/gateway.php"},
    {NET_ACT_LEVEL_REPLAY, "level_statistics", "/vizirudu/selfpush/gameframe/www/wwwroot/gateway.php"},
    {NET_ACT_AD_VIP_USER, "general", "/other/www/wwwroot/gateway.php?act=301&data="},
    {NET_ACT_RETENTION_TIME, "retention", "/remain/www/wwwroot/gateway.php?act=303&data=1&test=1"},
    {NET_ACT_RETENTION_DAILY, "retention", "/remain/www/wwwroot/gateway.php?act=305&data=["},
    {NET_ACT_RETENTION_QUERY, "retention", "/remain/www/wwwroot/gateway.php?act=304&data=", saysYes},
    {NET_ACT_RETENTION_REPORT, "retention", "/remain/www/wwwroot/gateway.php"},
};

}  // namespace

HollixNet* HollixNet::getInstance() {
    static auto* net = new HollixNet;
    return net;
}

HollixNet::HollixNet() : GatewayClient(Actions, Progress::Reported) {}
