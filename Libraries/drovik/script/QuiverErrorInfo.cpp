#include "drovik/script/QuiverErrorInfo.h"

#include <cstdarg>
#include <cstdio>

void QuiverErrorInfo::set(Type newType, const char* format, ...) {
    va_list arguments, again;
    va_start(arguments, format);
    va_copy(again, arguments);
    type = newType;
    text.resize(size_t(std::max(0, std::vsnprintf(nullptr, 0, format, arguments))));
    std::vsnprintf(text.data(), text.size() + 1, format, again);
    va_end(again);
    va_end(arguments);
}
