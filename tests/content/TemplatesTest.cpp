// Loads every template and scene of content/ and names each mistake in them.
#include "engine/files/Files.h"
#include "engine/templates/Template.h"
#include "engine/templates/TemplateBuilder.h"
#include "engine/ui/Backdrop.h"
#include "tests/World.h"
#include "ui/widgets/BackKey.h"

#include <set>

namespace {

class TemplatesTest : public World {
protected:
    TemplatesTest() {
        engine::ShowSamples(true); // the samples of lists are checked, too
    }
    ~TemplatesTest() override { engine::ShowSamples(false); }

    static std::vector<std::string> NamesIn(const std::string& folder) {
        std::vector<std::string> names;
        for (const std::string& name :
             engine::Files::Walk(engine::Files::ContentFolder() + "/" + folder)) {
            EXPECT_TRUE(name.ends_with(".yaml")) << folder << "/" << name << " is no template";
            names.push_back(name.substr(0, name.rfind('.')));
        }
        EXPECT_FALSE(names.empty());
        return names;
    }
};

TEST_F(TemplatesTest, HaveNoMistakes) {
    for (const std::string& name : NamesIn("templates")) {
        auto loaded = engine::LoadTemplate(name);
        EXPECT_TRUE(loaded) << loaded.error();
    }
}

TEST_F(TemplatesTest, WhatCoversThePageAnswersTheBackKey) {
    const std::set<std::string> others = {
        "UI/Load/UIReconnect",                  // each of its answers costs something
        "UI/SceneModule/LRS/Vote",              // a vote for nobody counts, too
        "UI/SceneModule/SpaceKill/SKTipsPlane", // it goes by itself
    };
    auto top = Create<Node>("top");
    top->SetActive(false); // nothing of the pages is to run
    for (const std::string& name : NamesIn("templates/UI")) {
        auto page = engine::BuildTemplate("UI/" + name, top);
        EXPECT_TRUE(!page->GetBelow<engine::Backdrop>(Inactive::Include) ||
                    page->GetBelow<BackKey>(Inactive::Include) || others.contains("UI/" + name))
            << name;
        DestroyNow(page);
    }
}

TEST_F(TemplatesTest, ScenesHaveNoMistakes) {
    for (const std::string& name : NamesIn("scenes")) {
        auto file = engine::TemplateFile::Load("scenes/" + name);
        ASSERT_TRUE(file) << file.error();
        auto top = Create<Node>(name);
        top->SetActive(false); // nothing of it is to run
        engine::TemplateBuilder builder(engine::TemplateBuilder::Samples::Show);
        builder.Build(**file, *top);
        for (const std::string& mistake : builder.mistakes)
            ADD_FAILURE() << mistake;
    }
}

} // namespace
