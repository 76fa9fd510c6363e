/*
 * Shows the user's seeds on a card and sows the chosen one. ShowForm builds the card for one bed
 * and asks the server for the list; InitComplete makes a SeedItem for each seed. A tap on an item
 * goes up to the card, which passes bed and seed to the GardenManager and closes without waiting
 * for the answer.
 */
#include "inventory/garden/seedview.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/templates/Template.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inventory/garden/GardenManager.h"
#include "inventory/garden/LandObject.h"
#include "net/http/SharedCall.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(seedview, Behaviour, FIELDS(itemprefab, Nothing, Failed), METHODS(InitSeedData, CloseForm))
DESCRIBE(SeedItem, Behaviour, FIELDS(Name, Icon), METHODS(OnTap))

void seedview::ShowForm(const Ref<LandObject>& land) {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
    // One card at a time: a second call is dropped, even for another bed.
    if (!layer || Node::FindBehaviour<seedview>())
        return;
    auto form = engine::BuildTemplate("UI/Garden/seedview", layer)->Get<seedview>();
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
        &form->ThisNode());
    // Before the card's first frame, because PerFrame closes a card without a bed.
    form->showbuild = land;
    form->InitSeedData();
}

void seedview::InitSeedData() {
    // Takes away the notice of an earlier failure when the user tries again.
    Failed->SetActive(false);
    SharedCall::Ask(PROTOCOLS::gardenSeedList, {{"page", 1}, {"pageSize", 100}},
                    SharedCall::Read("seed_list.list", Callback<List<Shared<seeddata>>>(
                                                           this, &seedview::InitComplete)),
                    {this, &seedview::OnRefused});
}
void seedview::OnRefused(const Json&) { Failed->SetActive(true); }

void seedview::InitComplete(const List<Shared<seeddata>>& seeds) {
    Nothing->SetActive(seeds.empty());
    for (const auto& seed : seeds) {
        // Cells are added, not replaced. A refusal makes none, so trying again after one doesn't
        // double them.
        auto cell = itemprefab->CopyAs(ToText(seed->seed_id), itemprefab->Parent());
        // The copy is switched on whether or not its template is.
        cell->SetActive(true);
        cell->Get<SeedItem>()->Init(seed);
    }
}

void seedview::OnGenerateCrop(const Shared<seeddata>& seed) {
    // The bed may have gone while the card was open; then it just closes.
    if (showbuild)
        GardenManager::Instance()->GenerateCrop(showbuild, seed);
    CloseForm();
}
void seedview::CloseForm() { Destroy(&ThisNode()); }
void seedview::PerFrame() {
    if (!showbuild) // the home was left, by an invitation or a broken link
        CloseForm();
}

void SeedItem::Init(const Shared<seeddata>& seed) {
    seed_ = seed;
    Name->SetText(engine::PeersText(Translated(seed->seed_name)));
    PictureLoader::Show(Icon, seed->seed_icon, DownType::Texture);
}
// The item doesn't know its card and looks for it among its parents, so it has to stay below it.
void SeedItem::OnTap() { ThisNode().GetAbove<seedview>()->OnGenerateCrop(seed_); }
