#pragma once

#include <string>
#include <string_view>

#include "base/LogOnce.h"

/// Mistakes in the files that an operator writes. None stops anything: each leaves one line in the log, which names its
/// place, and no second one until the rules are loaded again.
namespace ad::mistakes {

/// While it lives, the mistakes of its thread are said to lie here, as in `group "regular"`. The text must outlive it.
class Place {
public:
    explicit Place(const std::string& name);
    explicit Place(std::string&&) = delete;
    ~Place();
    Place(const Place&) = delete;

    /// For who finds mistakes later, in a query.
    static std::string current();

private:
    const std::string* _outer;
};

void report(std::string_view message);
/// Reports unless it holds, and answers whether it does.
bool expect(bool holds, std::string_view message);
/// Reports "<reader> config error, <what>" unless it holds, and answers whether it does.
bool expect(bool holds, std::string_view reader, std::string_view what);

/// Lets every mistake be heard once more.
void forget();

/// For files that have a log of their own.
void reportTo(base::LogOnce& log, std::string_view message);

}  // namespace ad::mistakes
