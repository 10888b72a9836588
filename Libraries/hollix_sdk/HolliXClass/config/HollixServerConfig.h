#pragma once

#include <string>

#include "json/Value.h"

/// The ad configuration file, and the few parameters in it that the server may replace: who is sampled for statistics,
/// and whether the game must be updated. It belongs to the main thread.
class HollixServerConfig {
public:
    static HollixServerConfig* getInstance();

    /// Reads the file that `ad::AdConfig` has chosen; a bad one is reported and changes nothing. Then it draws who is
    /// sampled, once in an installation, and forces an update where the parameters say so.
    void init(int variant);
    void reloadConfig() { init(_variant); }

    /// No object until a file was read.
    json::Value getJsonServerConfig() const { return _config; }
    /// "" for what is missing or no text.
    std::string getParametersForKey(const std::string& key) const { return _parameters[key].asText(); }

    /// Asks the server for its configuration. The answer is stored, and its parameters count until the next `init`.
    void requestFromServer();
    /// Takes only the parameters of a configuration, and forces an update where they say so.
    void updateJsonParameters(const std::string& text);
    static void setServerConfig(const std::string& text);
    static std::string getServerConfig();

    /// Whether there is a newer version, and a network to fetch it over.
    bool isGameUpdatePrompt() const;
    void gameUpdateToStore() const;

private:
    void _readAdConfig();
    void takeAnswer(const std::string& text);
    void takeParameters(const json::Value& config);
    bool drawSample(const std::string& shareKey) const;
    void forceUpdateIfAsked() const;

    int _variant = 0;
    json::Value _config = "";
    json::Value _parameters;
};
