#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "local_storage/spaces/DataDefault.h"

namespace mtp {

/// Numbers of any size as text, in digits of 64, the highest first.

/// Padded to the width; 0 is the shortest form, in which 0 itself has no digits.
std::string uint64ToStr(uint64_t value, int width = 0);
uint64_t stringToUInt64(std::string_view digits);

/// The shortest form behind two digits that tell its length.
std::string to64StrWith2HeaderLength(uint64_t value);
std::string vectorUint64ToString(const std::vector<uint64_t>& values);
std::vector<uint64_t> stringToVectorUint64(std::string_view text);

/// What the stores of batching know besides: lists of large numbers, and numbers by name.
template <class Store>
class WithLargeNumbers : public Store {
public:
    void setUInt64ListForKey(const std::string& key, const std::vector<uint64_t>& values, int width) {
        std::string text;
        for (const uint64_t value : values) text += uint64ToStr(value, width);
        this->setStringForKey(key, text);
    }
    /// Adds to the list. Nothing when the text isn't made of such numbers.
    void getUInt64ListForKey(const std::string& key, std::vector<uint64_t>& values, int width) {
        const std::string text = this->getStringForKey(key, "");
        if (width < 1 || text.size() % size_t(width) != 0) return;
        for (size_t at = 0; at < text.size(); at += size_t(width))
            values.push_back(stringToUInt64(std::string_view(text).substr(at, size_t(width))));
    }

    void setHeaderLengthUInt64ListForKey(const std::string& key, const std::vector<uint64_t>& values) {
        this->setStringForKey(key, vectorUint64ToString(values));
    }
    void getHeaderLengthUInt64ListForKey(const std::string& key, std::vector<uint64_t>& values) {
        const auto stored = stringToVectorUint64(this->getStringForKey(key, ""));
        values.insert(values.end(), stored.begin(), stored.end());
    }

    /// Stored numbers are added to the map.
    void getMap_StrIntForKey(const std::string& key, std::map<std::string, int>& values) {
        for (const auto& [name, value] : this->getJsonForKey(key).asObject()) values[name] = value.asInt();
    }
    void setMap_StrIntForKey(const std::string& key, const std::map<std::string, int>& values) {
        this->setJsonForKey(key, json::Object(values.begin(), values.end()));
    }

    /// Alone, it gives the store no reason to be written.
    void setDataForKey(const std::string& key, std::string_view bytes) {
        const bool changed = this->_changed;
        Store::setDataForKey(key, bytes);
        this->_changed = changed;
    }
};

using Json11Utils = WithLargeNumbers<ririr::Json11Utils>;

/// What batching remembers on this device: in the stored settings, or in a file of the folder of merged sheets.
/// Progress from elsewhere leaves it alone.
class DataDefault : public WithLargeNumbers<ririr::DataDefault> {
public:
    ~DataDefault() override { flush(); }
    /// Nothing is enciphered.
    void setDataEncrypt(bool) override { flush(); }
    void progressChanged(bool) override {}

protected:
    std::string getFilePath() const override;
};

}  // namespace mtp
