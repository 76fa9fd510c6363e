/*
 * Turns texts of people and of the server into what labels show. What people wrote goes through
 * PeersText, and then its large size tag becomes the usual one; a notice is translated first, and
 * its names are put into the format.
 */
#include "chat/messages/ChatText.h"

#include "chat/messages/JsonChatDataList.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Text.h"
#include "engine/text/PeersText.h"

std::string ChatText::Shown(const std::string& content) {
    return engine::Replace(engine::PeersText(content), "<size=2.4em>", "<size=1em>");
}

std::string ChatText::Notice(const std::string& content, const std::string& format,
                             const List<Text>& params) {
    // A format of nothing but spaces counts as none: the params are then ignored and the content
    // itself is translated.
    if (engine::Trim(format).empty())
        return Shown(Translated(content));
    std::vector<std::string> names;
    for (const Text& name : params)
        names.push_back(Shown(Translated(name)));
    return Translated(format, names);
}

const char* ChatText::NameOf(int sub_type) {
    switch (ChatType(sub_type)) {
    case ChatType::photo: return "照片";
    case ChatType::video: return "视频";
    case ChatType::yuYing: return "语音消息";
    case ChatType::zengSongShangPing:
    case ChatType::zengSong_jb:
    case ChatType::zengSong_zs: return "礼物";
    case ChatType::yaoQing_Scene:
    case ChatType::playmate: return "邀请你";
    default: return "";
    }
}
