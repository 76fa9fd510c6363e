/*
 * Turns the tag ids of a record into names, and lays them out in rows on a sheet.
 */
#include "social/homepage/frame/ProfileTags.h"

#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/layout/Layout.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(ProfileTags, Behaviour, FIELDS(Title, TagRows, TagRow, Tag), METHODS(Close))

List<std::string> ProfileTags::NamesOf(const std::string& tags) {
    auto ids = engine::Split(tags, ",");
    List<std::string> names;
    for (const auto& [id, row] : CfgManager::Instance().dic_vantor_tag)
        if (std::ranges::find(ids, std::string(row->tag_id)) != ids.end())
            names.push_back(row->tag_name);
    return names;
}

void ProfileTags::Show(const std::string& title, const std::string& tags) {
    ThisNode().SetActive(true);
    ShowTranslated(Title, title);
    // Goes through a copy of the children, as destroying may change the list itself. TagRow stays,
    // being the pattern for new rows.
    for (Node* old : std::vector(TagRows->Children()))
        if (old != TagRow)
            Destroy(Ref(old));
    constexpr float gap = 16;
    Ref<Node> row;
    float left = 0;
    for (const std::string& name : NamesOf(tags)) {
        auto tag = Tag->Copy();
        ShowTranslated(tag->GetBelow<engine::Label>(Inactive::Include), name);
        tag->SetActive(true);
        float width = engine::PreferredSize(*tag, engine::Axis::Horizontal) + gap;
        if (!row || width > left) {
            row = TagRow->Copy(TagRows);
            row->SetActive(true);
            // Each tag counts with a gap behind it, so the row gets one extra for its last. In
            // 500, tags of 234 take 250 each from 516: two fit, 16 is left, and the third starts a
            // new row.
            left = TagRows->Rectangle().Width() + gap;
        }
        left -= width;
        tag->SetParent(row, Keep::LocalPlace);
    }
}
