/*
 * Puts bundles with a theme in front of the installed one and takes them away again, checking
 * after each step which colours are in force.
 */
#include "engine/ui/Theme.h"

#include "engine/files/Bundle.h"
#include "engine/files/BundleWriter.h"
#include "tests/World.h"

using engine::Content, engine::Theme;

// The templates that come with an update name the colours of its theme at once.
TEST_F(World, AnUpdateBringsItsTheme) {
    auto add = [&](const std::string& text) {
        engine::BundleWriter writer;
        writer.Add("theme/theme.yaml", text);
        auto bundle = *engine::Bundle::Open(*writer.Finish());
        Content::Add(bundle, Content::Place::BeforeInstalled);
        return bundle;
    };
    // Refers to the first theme's colours through all the changes below, to show at the end that
    // they are still there.
    const auto& before = Theme::Current().colours;
    std::string text = Content::Read("theme/theme.yaml").value();
    auto update = add(engine::Replace(text, "\ncolours:\n", "\ncolours:\n  brand: \"#FFE08A\"\n"));
    EXPECT_TRUE(Theme::Current().colours.Find("brand"));
    ExpectError("The theme stays as it is");
    auto broken = add("colours: {ink: dark}");
    // The broken theme is still in front and can't be used, so the last good one stays, even
    // without its bundle.
    Content::Remove(update);
    EXPECT_TRUE(Theme::Current().colours.Find("brand"));
    Content::Remove(broken);
    EXPECT_FALSE(Theme::Current().colours.Find("brand"));
    EXPECT_TRUE(before.Find("ink")) << "who holds a part of it keeps it";
}
