/*
 * Keeps sound banks loaded by counting references per bank name. The first retain reads the `.bnk`
 * file and hands its bytes to the sound engine, at once without a callback or through the
 * scheduler with one; the release that brings the count to 0 unloads the bank. An item with a
 * pending callback counts as busy. The asynchronous paths come back through the current facade to
 * finishLoading and finishUnloading.
 */
#include "sound/caches/BankCache.h"

#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "sound/QamWwise.h"

namespace {

constexpr int EmptyName = 13;

}  // namespace

void VornWise::BankCache::cacheBank(const std::string& bank, const Callback& loaded) {
    if (!isBankCached(bank)) retain(bank, loaded);
}

// The pointer leads into the map and is good until the item is erased.
int VornWise::BankCache::getItemByBankID(uint32_t bankId, QWBankCacheItem*& item, std::string& bank) {
    for (auto& [name, one] : _items) {
        if (one.bankId != bankId) continue;
        item = &one;
        bank = name;
        break;
    }
    return 0;
}

QWBankCacheItem* VornWise::BankCache::find(const std::string& bank) {
    const auto found = _items.find(bank);
    return found == _items.end() ? nullptr : &found->second;
}

// ---- Loading

int VornWise::BankCache::retain(const std::string& bank, const Callback& loaded) {
    if (bank.empty()) return EmptyName;
    if (QWBankCacheItem* item = find(bank)) {
        if (!item->released) ++item->references;
        return 0;
    }
    // The item is entered before the file is read, so that a second retain meanwhile only counts
    // up instead of loading the bank twice.
    if (loaded) {
        _items[bank].loaded = loaded;
        loadLater(bank);
        return 0;
    }
    const std::string file = bank + ".bnk";
    // While the sound engine is down, no post has to wait for the file.
    if (const uint32_t id = soundEngine().isRunning() ? load(file, engine::Files::get().readBytes(file)) : 0)
        _items[bank].bankId = id;
    else
        _facade._errors.add(file + "(Bank File Name)同步加载失败");
    return 0;
}

/// 0 when it fails.
uint32_t VornWise::BankCache::load(const std::string& file, std::optional<std::string> bytes) {
    const uint32_t id = bytes ? soundEngine().loadBank(std::move(*bytes)) : 0;
    if (!id) _facade.logOnce("The bank " + file + (bytes ? " is damaged" : " is missing"));
    return id;
}

void VornWise::BankCache::loadLater(const std::string& bank) {
    engine::Scheduler* scheduler = _scheduler;
    if (!scheduler) return;
    const auto bytes = std::make_shared<std::optional<std::string>>();
    scheduler->runAsync(
        "sound banks", [bank, bytes] { *bytes = engine::Files::get().readBytes(bank + ".bnk"); },
        [bank, bytes] {
            // The facade may have ended while the file was read, so the cache is reached through
            // the current one and not through a captured `this`.
            if (VornWise* facade = getCurrent(); facade && _scheduler)
                facade->_bankCache->finishLoading(bank, std::move(*bytes));
        });
}

void VornWise::BankCache::finishLoading(const std::string& bank, std::optional<std::string> bytes) {
    QWBankCacheItem* item = find(bank);
    if (!item) return;
    item->bankId = load(bank + ".bnk", std::move(bytes));
    if (!item->bankId) {
        _facade._errors.add(bank + "(Bank Name),0(Bank ID)异步加载失败");
        _items.erase(bank);
    } else if (const Callback loaded = std::exchange(item->loaded, nullptr)) {
        // The item has left the busy state by now, so the callback may already release the bank.
        loaded();
    }
}

// ---- Unloading

int VornWise::BankCache::release(const std::string& bank, const Callback& released) {
    if (bank.empty()) return EmptyName;
    QWBankCacheItem* item = find(bank);
    if (!item || --item->references > 0) return 0;
    if (item->isBusy()) {
        // The engine is still at work on this bank: the reference is put back and the bank stays.
        ++item->references;
    } else if (released) {
        item->released = released;
        soundEngine().unloadBank(item->bankId, [](uint32_t bankId, bool done) {
            later([bankId, done] {
                if (VornWise* facade = getCurrent()) facade->_bankCache->finishUnloading(bankId, done);
            });
        });
    } else if (soundEngine().unloadBank(item->bankId)) {
        _items.erase(bank);
    }
    return 0;
}

void VornWise::BankCache::finishUnloading(uint32_t bankId, bool done) {
    QWBankCacheItem* item = nullptr;
    std::string bank;
    getItemByBankID(bankId, item, bank);
    if (!item || !done) return;
    // Taken out before the erase, which destroys the item, and called after it, so that the
    // callback finds the bank gone and can retain it anew.
    const Callback released = std::move(item->released);
    _items.erase(bank);
    if (released) released();
}

void VornWise::BankCache::clear() {
    // A copy, because release erases from `_items` during the loop. An idle bank with 3 references
    // is released 3 times, and the last one unloads it.
    const auto items = _items;
    for (const auto& [bank, item] : items)
        for (int32_t i = 0; i < item.references; ++i) release(bank, nullptr);
}
