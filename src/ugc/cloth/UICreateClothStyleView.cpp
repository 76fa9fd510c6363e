/*
 * Lets the user pick one style and up to three tags for a garment, on a page that slides in and
 * out sideways. Both lists are built from the types held in UICreateClothDataModel, which is asked
 * to fetch them if they are not there yet. Confirming writes the tags to the model and sends the
 * style as a message, then the page leaves the same way as with the back button.
 */
#include "ugc/cloth/UICreateClothStyleView.h"

#include "assets/cache/ResourceUtility.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/create/ElementReplies.h"

DESCRIBE(UICreateClothStyleView, brask::uikit::BaseView)

constexpr float Slide = 0.2f;

void UICreateClothStyleView::OnCreate() {
    BaseView::OnCreate();
    mStyleList = mFrameObj->FindDeep("StyleList");
    mHotElementList = mFrameObj->FindDeep("HotElementList");
    mGrid = mFrameObj->FindDeep("Gird");
    mUseBtn = mFrameObj->FindDeep("createBtn")->Get<engine::Button>();
    mUseBtn->clicked.Add({this, &UICreateClothStyleView::Use});
    mUseBtn->SetInteractable(false);
    mFrameObj->Find("top/Back")
        ->Get<engine::Button>()
        ->clicked.Add({this, &UICreateClothStyleView::Leave});
}

// Moves the page from one x to another within Slide seconds. done runs on the step where t is
// exactly 1, so it depends on the tween ending on that value.
static void Glide(const Ref<Node>& page, float from, float to, const Callback<>& done = {}) {
    auto place = [=](float t) {
        page->Rectangle().SetAnchoredPosition({engine::Mix(from, to, t), 0});
        if (t == 1)
            done();
    };
    engine::StartTween(page, Slide, place);
}

void UICreateClothStyleView::OnActive() {
    BaseView::OnActive();
    auto model = UICreateClothDataModel::Get();
    if (auto types =
            model->Find<Shared<ElementUgcTypesResponse>>(UICreateClothDataModel::ClothType)) {
        RenderStyleList(types->element_style_list);
        RenderTagList(types->element_tag_list);
    } else {
        model->UpdateClothType();
    }
    // Starts one page width to the right and ends at 0; Leave runs the same way back.
    Glide(mFrameObj, mFrameObj->Rectangle().Width(), 0);
}

Ref<Node> UICreateClothStyleView::AddCell(const Ref<Node>& list, const std::string& name) {
    auto cell = mGrid->Copy(list);
    cell->SetActive(true);
    cell->SetName(name);
    // The label is translated, while the node keeps the untranslated name.
    ShowTranslated(cell->FindDeep("Label")->Get<engine::Label>(), name);
    return cell;
}

void UICreateClothStyleView::RenderStyleList(const List<Shared<ElementStyleType>>& styleData) {
    VantaClient::ResourceUtility::ClearChildren(mStyleList);
    for (const auto& style : styleData)
        AddCell(mStyleList, style->element_style_name)
            ->Get<engine::Toggle>()
            ->changed.Add({this, [=, this](bool on) {
                               // Only switching on changes the choice. When one style replaces
                               // another, the order of their on and off events thus does not
                               // matter.
                               if (on)
                                   selectStyle = style;
                               mUseBtn->SetInteractable(bool(selectStyle));
                           }});
}

void UICreateClothStyleView::RenderTagList(const List<Shared<ElementTagType>>& tagData) {
    constexpr std::size_t Most = 3;
    VantaClient::ResourceUtility::ClearChildren(mHotElementList);
    for (const auto& tag : tagData) {
        auto toggle = AddCell(mHotElementList, tag->element_tag_name)->Get<engine::Toggle>();
        toggle->changed.Add({this, [=, this, id = std::string(tag->element_tag_id)](bool on) {
                                 std::erase(selectTags, id);
                                 // The id was erased just before, so it is never listed twice.
                                 // With three tags chosen, a fourth is switched back off, silently
                                 // so that this handler is not called again. Switching one of the
                                 // three off makes room for another.
                                 if (on && selectTags.size() == Most)
                                     toggle->SetOnSilently(false);
                                 else if (on)
                                     selectTags.push_back(id);
                             }});
    }
}

void UICreateClothStyleView::Use() {
    if (!selectStyle || isLeaving_)
        return;
    // Set before the message goes out, so that whoever receives the style can already read the
    // tags that belong to it.
    UICreateClothDataModel::Get()->Tags = engine::Join(selectTags, ",");
    SendMessage(GameCustomEvent::SELECT_CLOTHSTYLE, selectStyle);
    Leave();
}

void UICreateClothStyleView::Leave() {
    // The flag lets only the first call start the slide, and it also blocks Use meanwhile. The
    // page closes once it is out of sight.
    if (!std::exchange(isLeaving_, true))
        Glide(mFrameObj, 0, mFrameObj->Rectangle().Width(), {this, [this] { Close(); }});
}
