/*
 * Lets the user switch on up to seven tags and keeps their ids in RoleCreateDataModel::interest,
 * joined by commas. Show() has a fixed order: the toggles are made first, then counted, then
 * placed, and both later steps work on the children that GenerateTags() has made. Each tap counts
 * them again, so the model, the title and the lock keep up with it.
 */
#include "avatar/create/RoleCreateTags.h"

#include "avatar/create/RoleCreateDataModel.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/Toggle.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "util/ConstantUtils.h"

DESCRIBE(RoleCreateTags, Behaviour, FIELDS(mTagsTitle, mTagsContent, mTagsTgl))

using engine::Toggle;

constexpr std::size_t MostTags = 7;
constexpr float Gap = 24;

void RoleCreateTags::Show() {
    ThisNode().SetActive(true);
    GenerateTags();
    UpdateInterestData();
    UpdateTagsLayout();
}

void RoleCreateTags::GenerateTags() {
    auto chosen = engine::Split(RoleCreateDataModel::Instance()->interest, ",");
    // The child has to be gone at once: that ends this loop, and it keeps old toggles from being
    // counted with the new ones.
    while (!mTagsContent->Children().empty())
        DestroyNow(mTagsContent->Children().back());
    for (const auto& [id, tag] : CfgManager::Instance().dic_vantor_tag) {
        if (tag->tag_status == "1") // withdrawn
            continue;
        auto node = mTagsTgl->ThisNode().Copy(mTagsContent);
        node->SetActive(true);
        node->SetName(tag->tag_id);
        ShowTranslated(node->Find("Label")->Get<engine::Label>(), tag->tag_name);
        // Set before the handler is added. Otherwise the first tag restored would overwrite
        // interest while the rest are not made yet.
        node->Get<Toggle>()->SetOn(std::ranges::find(chosen, tag->tag_id) != chosen.end());
        node->Get<Toggle>()->changed.Add({this, [this](bool) { UpdateInterestData(); }});
    }
}

void RoleCreateTags::UpdateInterestData() {
    std::vector<std::string> ids;
    auto toggles = mTagsContent->GetAllBelow<Toggle>();
    for (const auto& toggle : toggles)
        if (toggle->IsOn())
            ids.push_back(toggle->ThisNode().Name());
    // With seven chosen, those that are off are locked. Those that are on stay usable, so one can
    // be given up for another.
    for (const auto& toggle : toggles)
        toggle->SetInteractable(toggle->IsOn() || ids.size() < MostTags);
    RoleCreateDataModel::Instance()->interest = engine::Join(ids, ",");
    ConstantUtils::SetMultipleLanguageText(mTagsTitle, "I Want To Know You Better ({0}/7)",
                                           {ToText(ids.size())});
}

void RoleCreateTags::UpdateTagsLayout() {
    engine::RebuildLayout(ThisNode());
    auto& content = mTagsContent->Rectangle();
    Vector2 place;
    float height = 0;
    for (Node* node : mTagsContent->Children()) {
        auto& tag = node->Rectangle();
        tag.SetWidth(engine::PreferredSize(*node, engine::Axis::Horizontal));
        // Rows go down, so y falls. In a width of 300, tags 100 wide and 40 high stand at x = 0
        // and 124; the third would end at 348 and goes to 0, -64, which makes the height 104. A
        // tag wider than the content stays at the start of its row, as x is 0 there.
        if (place.x > 0 && place.x + tag.Width() > content.Width())
            place = {0, place.y - tag.Height() - Gap};
        tag.SetAnchoredPosition(place);
        place.x += tag.Width() + Gap;
        height = tag.Height() - place.y;
    }
    content.SetHeight(height);
}
