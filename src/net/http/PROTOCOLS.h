// PROTOCOLS: where the API is, and the path of each of its operations.
#pragma once

enum class WhenLost { // what is done when no answer comes
    Again,            // it is asked again
    InTurn, // it is asked again, and the next one of its path waits: what users set last is to stay
    // It isn't asked again, as the server may have done it, and twice would be too much. The refusal is null, and whoever
    // waits behind the busy sign reads so.
    Once,
    Gone // it is asked again, and a refusal then means that the user has it already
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

#define PATH(name, path, ...) static constexpr const char* name = path;
#include "net/http/Paths.inc"
#undef PATH
    // Some have two names.
    static constexpr const char *useractionlist = actionlist, *user_userScene = userScene,
                                *task_taskHome = taskHome, *task_taskHomeReceive = taskHomeReceive,
                                *task_taskHomeComplete = taskHomeComplete,
                                *task_taskDailyComplete = taskDailyComplete,
                                *uploaduploadAlbum = uploadAlbum,
                                *circlefriendFollow = friendFollow,
                                *circlefriendFollowCancel = friendFollowCancel,
                                *circle_friendListNew = friendInitList,
                                *message_messageCircleList = messageCircleList,
                                *themefission = fission, *shop_shopGoodsBuy = shopGoodsBuy;

    struct Operation {
        std::string_view path;
        WhenLost whenLost = WhenLost::Again;
        // Of what costs something: the title of the question whether another one is to go out after a lost answer.
        const char* paid = nullptr;
    };
    static const Operation& Find(std::string_view path);
};
