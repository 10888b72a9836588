#pragma once

#include <memory>

#include "particles/archives/Archive.h"

/// Values as the members of one JSON object. The slope of a step is written `Infinity`.
namespace PXS {

class JsonWrite : public Archive<JsonWrite, false, true> {
public:
    JsonWrite();
    ~JsonWrite();
    /// Ends the document.
    std::string TakeText();

    template <class T>
    void TransferBasicData(const T& value) {
        write(std::conditional_t<std::is_same_v<T, bool>, bool,
                                 std::conditional_t<std::is_integral_v<T>, int64_t, double>>(value));
    }
    template <class T>
    void TransferDeepData(T& object) {
        enter();
        transferFields(object);
        leave();
    }
    void TransferSTLStyleArray(std::vector<Keyframe>& keys);

private:
    void write(bool value);
    void write(int64_t value);
    void write(double value);
    void enter();
    void leave();

    struct Output;
    std::unique_ptr<Output> _output;
};

/// A member of the wrong type is missing. In a text that is no JSON all are, and the log says so.
class JsonRead : public Archive<JsonRead, true, true> {
public:
    explicit JsonRead(const std::string& text);
    ~JsonRead();

    template <class T>
    void TransferBasicData(T& value) {
        if constexpr (std::is_same_v<T, bool>)
            value = readFlag();
        else if constexpr (std::is_integral_v<T>)
            value = T(readInteger());
        else
            value = T(readNumber());
    }
    template <class T>
    void TransferDeepData(T& object) {
        enter();
        transferFields(object);
        leave();
    }
    void TransferSTLStyleArray(std::vector<Keyframe>& keys);

private:
    bool readFlag() const;
    int64_t readInteger() const;
    double readNumber() const;
    void enter();
    void leave();

    struct Input;
    std::unique_ptr<Input> _input;
};

}  // namespace PXS
