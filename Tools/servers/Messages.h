#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

namespace servers {

struct Request {
    std::string method, path;
    std::string query;                                   ///< As it came, without the "?".
    std::multimap<std::string, std::string> headers;     ///< Their names in lower case.
    std::multimap<std::string, std::string> parameters;  ///< Of the query and of a form's body, decoded.
    std::string body;
    double time = 0;  ///< When it came, in seconds since 1970 of the program's clock.

    /// "" when there is none.
    std::string header(const std::string& lowerCaseName) const;
    std::string parameter(const std::string& name) const;
    /// Path and query.
    std::string target() const;

    /// A pattern is a path, in which "*" stands for any text, and perhaps one parameter: "*/gateway.php?act=105".
    bool matches(std::string_view pattern) const;
};

struct Reply {
    std::string body;
    int status = 200;
    std::string type = "application/json";
    std::map<std::string, std::string> headers;
    bool honoursRange = true;
    std::optional<size_t> breaksOffAfter;  ///< Bytes.
};

/// What a path does in place of answering well.
struct Fault {
    enum Kind {
        None,
        Slow,      ///< Answers after `seconds` of the program's clock.
        Hang,      ///< Never answers.
        Fail,      ///< Answers with `status`.
        Nonsense,  ///< Status 200, and bytes that mean nothing.
        Endless,   ///< Such bytes for as long as anybody listens.
        CutOff,    ///< Half of the right answer.
    };

    Kind kind = None;
    double seconds = 3;
    int status = 500;
};

}  // namespace servers
