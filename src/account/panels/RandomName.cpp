/*
 * Joins a random adjective and a random name from two word lists, which are read from text files
 * on first use and kept. If either list is empty, the name is empty, which also keeps OneOf from
 * being given an empty list.
 */
#include "account/panels/RandomName.h"

#include "engine/files/Content.h"
#include "util/GameTool.h"

static std::vector<std::string> Words(const std::string& list) {
    auto text = engine::Content::Read("DataTable/" + list + ".txt");
    if (!text)
        Log::Error(text.error());
    // Files with "\r\n" leave an empty entry between two words, which the erase below removes.
    auto words = engine::Split(engine::Replace(text.value_or(""), "\r", "\n"), "\n");
    std::erase(words, "");
    return words;
}

static const std::string& OneOf(const std::vector<std::string>& words) {
    return words[GameTool::Random(0, int(words.size()))];
}

void RandomName::LoadNameText() {
    if (!names.empty())
        return;
    names = Words("name");
    adjectives = Words("adjective");
}

std::string RandomName::GetRandomName() {
    LoadNameText();
    return names.empty() || adjectives.empty() ? "" : OneOf(adjectives) + " " + OneOf(names);
}
