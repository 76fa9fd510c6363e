/*
 * Draws one template off screen, with a scene behind it if one is named, and saves the frame. The
 * host is opened first, and a wrong scene name ends everything before the template is loaded.
 */
#include "tour/Shot.h"

#include "app/Host.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/base/Worker.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "ui/stack/PageScale.h"

Result<void> Shot::Take(const std::string& templatePath, const std::string& file) const {
    using engine::Graphics;
    auto opened = Host::Open({Graphics::Kind::OffScreen, width, height, ""}, Host::Start::Empty);
    if (!opened)
        return opened;
    if (!scene.empty() && !engine::SceneExists(scene))
        return engine::Failure("there is no scene " + scene);
    engine::ShowSamples(true);
    auto loaded = engine::LoadTemplate(templatePath); // mistakes don't keep us from drawing it
    if (!engine::TemplateExists(templatePath))
        return loaded;

    auto page = Create<Node>("Page");
    page->Persist(); // as the client's UI does, or pages that persist would leave it
    page->Add<engine::Canvas>();
    brask::uikit::ScalePages(*page->Add<engine::CanvasScaler>(), width > height);
    engine::BuildTemplate(templatePath, page);
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(page);
    if (!scene.empty())
        engine::LoadScene(scene);
    constexpr int rest = 30; // frames: sizes come to rest, people take their pose
    // Each frame that leaves a worker busy sets the count back to 30, so the loop ends only after
    // 30 idle frames in a row.
    for (int left = rest; left > 0; left = engine::Worker::IsAnyBusy() ? rest : left - 1)
        engine::RunFrame(1.0 / 60, [] { return false; });
    Host::ShowFrame();
    auto saved = Host::SaveScreen(file);
    // A picture that can't be saved counts first. Otherwise the template's own mistakes are
    // returned, even though the picture was written.
    return saved ? loaded : saved;
}
