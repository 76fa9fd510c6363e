// PROTOCOLS: where the API is, and the path of each of its operations.
#pragma once

enum class WhenLost { // what is done when no answer comes
    Again,            // it only asks, or twice does no harm
    // It may have been a yes, and twice would be two: the refusal is null, the user reads so, and is asked before another one
    // goes out.
    Once,
    Gone, // it is there once, a reward, say: asked again, a refusal means that it was taken already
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
