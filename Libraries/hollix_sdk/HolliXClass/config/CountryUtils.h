#pragma once

#include <set>
#include <string>

/// Which countries count as developed, for the ad rules. The list is read when it is first needed, on the main thread.
class CountryUtils {
public:
    static constexpr char CONFIG_FILE_NAME[] = "developed_countries.json";

    static CountryUtils* getInstance();

    /// Reads the file, unless that was tried before.
    void init() const;
    /// Reads it again. What is missing or of the wrong kind in it stays as it was.
    void reloadConfig() { _loadConfig(); }

    /// By the exact code, such as "US".
    bool isDevelopedCountry(const std::string& code) const { return getDevelopedCountries().contains(code); }
    const std::set<std::string>& getDevelopedCountries() const;
    const std::string& getVersion() const { return _version; }

private:
    void _loadConfig() const;

    mutable std::set<std::string> _developedCountries;
    mutable std::string _version = "unknown";
    mutable bool _loaded = false;
};
