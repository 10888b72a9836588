/*
 * Formats an error's text in the manner of printf and stores it with its type.
 */
#include "drovik/script/QuiverErrorInfo.h"

#include "base/Texts.h"

void QuiverErrorInfo::set(Type newType, const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    type = newType;
    text = base::formatList(format, arguments);
    va_end(arguments);
}
