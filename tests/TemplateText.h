// BuildText: nodes from a template that stands in the test itself.
#pragma once

#include "engine/templates/TemplateBuilder.h"
#include "engine/ui/Rectangle.h"

#include <gtest/gtest.h>

// Below `parent`, as a template's instance is made. Mistakes fail the test unless it asks for them.
inline engine::Ref<engine::Node> BuildText(std::string_view text,
                                           const engine::Ref<engine::Node>& parent = {},
                                           std::vector<std::string>* mistakes = nullptr) {
    using namespace engine;
    auto file = TemplateFile::Parse("test", text);
    EXPECT_TRUE(file) << file.error();
    auto shelf = Create<Node>("shelf");
    shelf->SetActive(false);
    auto original = Create<Node>("test", shelf);
    TemplateBuilder builder(TemplateBuilder::Samples::Skip);
    builder.Build(*file, *original);
    if (mistakes)
        *mistakes = builder.mistakes;
    else
        EXPECT_TRUE(builder.mistakes.empty()) << builder.mistakes[0];
    auto copy = original->CopyAs("test", parent);
    DestroyNow(shelf);
    return copy;
}
