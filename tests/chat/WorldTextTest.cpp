// Lines to the whole world come from people whose clients write a "|" as it was typed.
#include "chat/messages/WorldText.h"

#include <gtest/gtest.h>

TEST(WorldTextTest, ReadsWhatPeersWrite) {
    struct {
        const char *text, *content, *extra; // none: it is no such line
    } cases[] = {
        {"0|u1|Ann|a.png|hi|3", "hi", "3"},
        {"2|u1|Ann|a.png|left | right|3", "left | right", "3"},
        {"1|u1|Ann|a.png|come|{\"content\":\"a|b\"}", "come", "{\"content\":\"a|b\"}"},
        {"0|u1|Ann|a.png|hi", nullptr, nullptr},
        {"0|u1|Ann|a.png|hi|VIP", nullptr, nullptr},
        {"7|u1|Ann|a.png|hi|3", nullptr, nullptr},
        {"", nullptr, nullptr},
    };
    for (const auto& one : cases) {
        auto line = WorldText::Read(one.text);
        ASSERT_EQ(line.has_value(), one.content != nullptr) << one.text;
        if (line) {
            EXPECT_EQ(line->content, one.content);
            EXPECT_EQ(line->extra, one.extra);
        }
    }
}

TEST(WorldTextTest, WritesWhatPeersCanRead) {
    WorldText line{WorldText::Loudspeaker, "u1", "A|nn", "a.png", "left | right", "3"};
    EXPECT_EQ(line.Write(), "2|u1|A｜nn|a.png|left ｜ right|3");
}
