// WorldText: a line to the whole world or to a team, as it travels: six fields with a "|" between them.
//
//   if (auto line = WorldText::Read(content))
//       Show(line->name, line->content);
#pragma once

struct WorldText {
    enum Kind { Plain, Rich, Loudspeaker };

    Kind kind = Plain;
    std::string userId, name, avatar;
    std::string content;
    std::string extra; // Rich: a JsonChatDataList as JSON; otherwise the sender's VIP level

    // None for what isn't one. Others write a "|" into their texts as they typed it.
    static std::optional<WorldText> Read(const std::string& text);
    std::string Write() const; // writes "｜" for each "|" in a text
};
