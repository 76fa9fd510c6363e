/*
 * Steps through graphics levels and sample counts at the press of a button and shows the engine's
 * values after each step. The two counters belong to the panel and start at 0 whatever the engine
 * has, whereas the labels are read from the engine.
 */
#include "scene/quality/QualityView.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/draw/Environment.h"
#include "engine/draw/Quality.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "scene/quality/QualityManager.h"
#include "ui/stack/UIManager.h"

DESCRIBE(QualityView, Behaviour, FIELDS(QualityText, AntiAliasingText),
         METHODS(SwitchQuality, SwitchAntiAliasing, HideHair, UpdateGI, Close))

using engine::Quality;

constexpr int antiAliasingList[] = {0, 2, 4, 8};

void QualityView::Open() {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    // A panel that is open already is kept, so repeating the command doesn't stack them.
    if (!layer->Find("QualityView"))
        engine::BuildTemplate("UI/Debug/QualityView", layer);
}

void QualityView::Created() { ShowText(); }

void QualityView::ShowText() {
    QualityText->SetText(Translated("画质:") + ToText(Quality::Now().level));
    AntiAliasingText->SetText("AntiAliasing:" + ToText(Quality::Now().samples));
}

void QualityView::SwitchQuality() {
    // The first press gives preset 1, then come 2 and 0.
    quality = (quality + 1) % 3;
    QualityManager::Instance()->SetQuality(quality);
    ShowText();
}

void QualityView::SwitchAntiAliasing() {
    antiAliasing = (antiAliasing + 1) % int(std::size(antiAliasingList));
    // The entry 0 becomes 1 sample. Presses on a new panel give 2, 4, 8 and then 1.
    Quality::Now().samples = std::max(antiAliasingList[antiAliasing], 1);
    ShowText();
}

void QualityView::HideHair() {
    const auto& role = CustomManager::Instance()->testPlayer;
    // Without an avatar in the editor, or without hair on it, nothing happens.
    auto hair =
        role ? role->Get<VantaClient::CombineSkinMesh>()->GetFace(VantaClient::FaceType::Hair)
             : nullptr;
    if (hair)
        hair->SetActive(false); // its look keeps it
}

void QualityView::UpdateGI() { engine::Environment::Now().Refresh(); }
