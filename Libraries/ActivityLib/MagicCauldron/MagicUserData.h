#pragma once

#include "ActivityLib/MagicCauldron/BottleRows.h"
#include "ActivityLib/StepGames/StepsUserData.h"

namespace actlib {

/// What the cauldron remembers.
class MagicUserData : public StepsUserData {
public:
    using Row = BottleRows::Row;

    using StepsUserData::StepsUserData;
    /// The caller holds one reference.
    static MagicUserData* create(const char* key) { return new MagicUserData(key); }

    /// The settling count stays.
    void reset() override;

    /// As they were stored: ask whether they fit.
    BottleRows getRows() const { return {getOperateData(), getCorrectSort(), getContainColor()}; }
    void saveRows(const BottleRows& rows);

    std::vector<Row> getOperateData() const { return deserializeVector(text(".operate")); }
    void saveOperateData(const std::vector<Row>& rows) { store(".operate", serializeVector(rows)); }
    Row getCorrectSort() const { return fromDigits(number(".correctSort")); }
    void saveCorrectSort(const Row& order) { store(".correctSort", toDigits(order)); }
    Row getContainColor() const { return fromDigits(number(".containColor")); }
    void saveContainColor(const Row& colors) { store(".containColor", toDigits(colors)); }

    /// The potions of a try that is being judged. What is left here comes back when the page opens.
    void setIsSettling(int count) { store(".isSettlingCnt", count); }
    int getIsSettlingCnt() const { return number(".isSettlingCnt"); }

    /// The number of rows, then each with its length. Counts take 8 bytes, colours 4, the lowest first.
    static std::string serializeVector(const std::vector<Row>& rows);
    /// No rows when a count promises more than there is.
    static std::vector<Row> deserializeVector(std::string_view bytes);

private:
    /// The first colour is the last digit.
    static int toDigits(const Row& colors);
    static Row fromDigits(int digits);
};

}  // namespace actlib
