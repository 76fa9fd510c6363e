/*
 * Writes a line of six fields with "|" between them and reads it back. Read also takes lines whose
 * content or JSON has such signs of its own, and puts the pieces together again.
 */
#include "chat/messages/WorldText.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

std::optional<WorldText> WorldText::Read(const std::string& text) {
    constexpr std::size_t Fields = 6;
    auto parts = engine::Split(text, "|");
    auto kind = parts.size() < Fields ? std::nullopt : engine::ParseInteger(parts[0]);
    if (!kind || *kind < Plain || *kind > Loudspeaker)
        return std::nullopt;
    WorldText line{Kind(*kind), parts[1], parts[2], parts[3], parts[4], parts[5]};
    // There are more fields: a JSON goes on to the end, a level is the last one.
    for (std::size_t i = Fields; i < parts.size(); ++i) {
        if (line.kind == Rich) {
            line.extra += "|" + parts[i];
        } else {
            // With "0|7|Mia|a|x|y|3" the content is "x" and extra "y" at first; the seventh part
            // makes them "x|y" and "3".
            line.content += "|" + line.extra;
            line.extra = parts[i];
        }
    }
    // Checked after the loop, because until then extra may still hold a piece of the content.
    if (line.kind != Rich && !engine::ParseInteger(line.extra))
        return std::nullopt;
    return line;
}

std::string WorldText::Write() const {
    auto safe = [](const std::string& text) { return engine::Replace(text, "|", "｜"); };
    return Format("{0}|{1}|{2}|{3}|{4}|{5}", int(kind), safe(userId), safe(name), safe(avatar),
                  safe(content), extra);
}
