// PROTOCOLS: where the API is, and the path of each of its operations.
#pragma once

enum class WhenLost { // what is done when no answer comes
    Again,            // it only asks, or twice is the same as once
    Once, // it may have been a yes, and twice would be two: the refusal is null, and the user reads so
    Gone,  // it takes something away: asked again, a refusal means that it was gone already
    InTurn // it is asked again, and the next one of its path waits: what users set last is to stay
};

class PROTOCOLS {
public:
    // Where the launch gateway may be, in the order to try: a setting.
    static std::vector<std::string> MainURLs();

    // "" until the gateway has answered. All end with "/".
    static inline PerWorld<std::string> URL;            // the API
    static inline PerWorld<std::string> URL_IP;         // a second way there; "" when there is none
    static inline PerWorld<std::string> VantaEditorUrl; // the editor's own API
    static inline PerWorld<std::string> HotFixUrl;      // resource packages

    // Whoever could not reach the API tries the second way, if there is one.
    static const std::string& GetURL(bool isError) {
        return isError && !URL_IP->empty() ? *URL_IP : *URL;
    }

#define PATH(name, path, whenLost) static constexpr const char* name = path;
#include "net/http/Paths.inc"
#undef PATH
    static WhenLost After(std::string_view path);
};
