#pragma once

#include "sound/VornWise.h"

struct QWBankCacheItem {
    uint32_t bankId = 0;  ///< 0 until it is loaded.
    int32_t references = 1;
    VornWise::Callback loaded, released;

    /// Being loaded or unloaded. Nothing else is done to it meanwhile.
    bool isBusy() const { return loaded || released; }
};

/// The banks that the sound engine holds, each as long as somebody retains it.
class VornWise::BankCache {
public:
    explicit BankCache(VornWise& facade) : _facade(facade) {}

    /// Does nothing, and calls nothing, when the bank is there or on its way.
    void cacheBank(const std::string& bank, const Callback& loaded);
    bool isBankCached(const std::string& bank) const { return _items.contains(bank); }
    /// Always 0. Leaves both as they are when there is none.
    int getItemByBankID(uint32_t bankId, QWBankCacheItem*& item, std::string& bank);

    int retain(const std::string& bank, const Callback& loaded);
    int release(const std::string& bank, const Callback& released);
    /// Releases each bank as often as it was retained.
    void clear();

private:
    QWBankCacheItem* find(const std::string& bank);
    uint32_t load(const std::string& file, std::optional<std::string> bytes);
    void loadLater(const std::string& bank);
    void finishLoading(const std::string& bank, std::optional<std::string> bytes);
    void finishUnloading(uint32_t bankId, bool done);

    VornWise& _facade;
    std::map<std::string, QWBankCacheItem> _items;
};
