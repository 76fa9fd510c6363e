/*
 * Gathers the name, picture, kind, style and price of one model and publishes it through a chain
 * of callbacks: the kinds are fetched, a picture is taken, the model is exported, and a form that
 * names the exported files is saved. Export begins only when the kinds have come and a picture
 * shows. From then until the save succeeds or fails, isReleasing_ is set, which blocks closing and
 * a second export. Both outcomes take leave_ out, so a waiting departure is dealt with once.
 */
#include "editor/modelbuilder/RTCModelUpdataUI.h"

#include "editor/modelbuilder/ModelSaving.h"
#include "editor/modelbuilder/RTCBuildProProxy.h"
#include "editor/modelbuilder/RTCCamraPhotoUI.h"
#include "editor/modelbuilder/RTCEditorMono.h"
#include "editor/modelbuilder/RTCHeadToolUI.h"
#include "editor/modelbuilder/RTCMobileSceneExtension.h"
#include "editor/modelbuilder/RTCTip.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/editing/Editor.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Picture.h"
#include "platform/PalluPlatformSDK.h"
#include "tasks/Deeds.h"
#include "tasks/TaskFunID.h"
#include "ugc/create/ElementReplies.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

DESCRIBE(RTCModelUpdataUI, AnimatorEditor::AddGroupBase,
         FIELDS(m_closrButton, m_cameraimage, m_releaseButton, Photo, m_nameInput, m_sellInput,
                m_typeDrop, m_styleDrop, Kind, m_sellToggle))

constexpr int LongestName = 10;

void RTCModelUpdataUI::Created() {
    AddGroupBase::Created();
    *Instance = this;
    m_closrButton->clicked.Add({this, &RTCModelUpdataUI::Close});
    m_cameraimage->clicked.Add({this, &RTCModelUpdataUI::CamraPhotoEventHandle});
    m_releaseButton->clicked.Add({this, &RTCModelUpdataUI::ReleaseEventHandle});
    m_sellToggle->changed.Add({this, &RTCModelUpdataUI::SellToggleEventHandle});
    m_sellInput->ended.Add({this, &RTCModelUpdataUI::NormalizePrice});
}

void RTCModelUpdataUI::FirstRun() {
    AskForKinds();
    const auto& opened = *RTCEditorMono::RtcElement;
    if (opened && !opened->IsDraft()) // drafts have no names of their own
        m_nameInput->SetText(opened->element_name);
    m_nameInput->SetRules({.limit = LongestName}); // set last: its present name may be longer
}

void RTCModelUpdataUI::Group_Show() {
    AddGroupBase::Group_Show();
    engine::Editor::Inst()->Select(Ref<Node>());
    // Each opening starts without a picture, and WhatIsMissing refuses to publish until a new one
    // is taken.
    ShowPicture({});
}

void RTCModelUpdataUI::Close() {
    // Publish still reads saveModel when the export answers, through IsAlone, so it must not be
    // cleared before that.
    if (isReleasing_)
        return;
    Group_Hide();
    saveModel = {};
    (*RTCMobileSceneExtension::Instance)->BuildUpdataSet(true);
}

// -- Its kind and price ------------------------------------------------------------------------------------------------------

void RTCModelUpdataUI::AskForKinds() {
    RTCBuildProProxy::GetModelStyleAndType(kinds_, {this, &RTCModelUpdataUI::ShowKinds});
}

void RTCModelUpdataUI::ShowKinds(const Shared<ElementModelTypeAndStyle>& kinds) {
    if (m_ElementModelTypeAndStyle) // asked for twice: one may be chosen by now
        return;
    m_ElementModelTypeAndStyle = kinds;
    std::vector<ModelScrollData> types, styles;
    for (const auto& type : kinds->element_sub_types)
        types.push_back(
            {type->element_sub_type_id, type->element_sub_type_name, ModelScrollData::Type});
    for (const auto& style : kinds->element_style_list)
        styles.push_back(
            {style->element_style_id, style->element_style_name, ModelScrollData::Style});
    m_typeDrop->InitItems(Kind, types,
                          {this, [this](bool isOn, const ModelScrollData& type, int index) {
                               // Only an entry that is switched on counts, so m_typedata holds the
                               // last choice and is not emptied by the entry that loses it.
                               if (isOn) {
                                   m_typedata = type;
                                   TypeEventHandle(index);
                               }
                           }});
    m_styleDrop->InitItems(Kind, styles,
                           {this, [this](bool isOn, const ModelScrollData& style, int) {
                                if (isOn)
                                    m_styledata = style;
                            }});
    // The model names its kinds by their places in the lists.
    const auto& opened = *RTCEditorMono::RtcElement;
    // A place outside the list becomes 0, the first entry. With five kinds, 3 stays 3, while 5 and
    // -1 give 0.
    auto place = [](const Text& id, const auto& list) {
        int number = engine::ToInt(id);
        return number > 0 && number < int(list.size()) ? number : 0;
    };
    m_typeDrop->ClickFirst(opened ? place(opened->element_type_id, types) : 0);
    m_styleDrop->ClickFirst(opened ? place(opened->element_style, styles) : 0);
}

// Nobody chooses the third level: it is the first one.
void RTCModelUpdataUI::TypeEventHandle(int index) {
    // The index fits element_sub_types because ShowKinds makes one entry for each of them, in the
    // same order.
    const auto& children =
        m_ElementModelTypeAndStyle->element_sub_types[std::size_t(index)]->childrens;
    // Emptied first, or a type without children would keep the third level of the type chosen
    // before it. Publish sends "0" for an empty one.
    m_stylethirddata = {};
    if (!children.empty())
        m_stylethirddata = {children[0]->element_third_type_id,
                            children[0]->element_third_type_name, ModelScrollData::Third};
}

// The price field keeps its text while it is hidden, which is why Publish asks the toggle as well.
void RTCModelUpdataUI::SellToggleEventHandle(bool isOn) { m_sellInput->ThisNode().SetActive(isOn); }

// Runs when editing of the price ends. What is no integer, is negative or is too large becomes 0
// and is not cut to the limit: "12" stays 12, "-5" gives 0, and "3000000000" gives 0 too.
void RTCModelUpdataUI::NormalizePrice(const std::string& text) {
    auto price = engine::ParseInteger(text);
    constexpr long long most = 2'147'483'647; // the largest that servers read
    m_sellInput->SetTextSilently(ToText(price && *price <= most ? std::max(*price, 0ll) : 0ll));
}

// -- Its picture -------------------------------------------------------------------------------------------------------------

void RTCModelUpdataUI::CamraPhotoEventHandle() {
    // Hides without Close, so saveModel and what was typed are still there when the camera
    // returns.
    Group_Hide();
    (*RTCCamraPhotoUI::Instance)
        ->Enter({this, [this](const std::string& bytes, const Ref<engine::Texture>& picture) {
                     // The version of the base class, because the one of this class would remove
                     // the picture that was there before.
                     AddGroupBase::Group_Show();
                     // Without bytes the earlier picture and its dataByte stay as they are. The
                     // texture that was handed over belongs to this panel, so it is destroyed
                     // here.
                     if (bytes.empty())
                         return Destroy(picture);
                     dataByte = bytes;
                     ShowPicture(picture);
                 }});
}

// The panel owns the texture that Photo shows. The old one is destroyed only after Photo has let
// go of it, so Photo is not left with a destroyed texture. A null picture hides Photo.
void RTCModelUpdataUI::ShowPicture(const Ref<engine::Texture>& picture) {
    auto before = Photo->Texture();
    Photo->SetTexture(picture);
    Photo->ThisNode().SetActive(bool(picture));
    if (before)
        Destroy(before);
}

// -- Publishing --------------------------------------------------------------------------------------------------------------

const char* RTCModelUpdataUI::WhatIsMissing() const {
    // The first thing that is missing wins, and its text goes to RTCTip. Null means that
    // publishing may begin. A name of nothing but blanks counts as empty.
    if (engine::Trim(m_nameInput->Text()).empty())
        return "模型名字不能为空";
    // The limit of the input field is not enough, as FirstRun may put a longer name there before
    // setting it. Length is in UTF-16 units, so an emoji outside the basic plane counts as two.
    if (engine::LengthInUtf16(m_nameInput->Text()) > std::size_t(LongestName))
        return "字数超出(10字内)";
    if (!Photo->Texture())
        return "无展示图片";
    return m_ElementModelTypeAndStyle ? nullptr : "加载失败";
}

void RTCModelUpdataUI::ReleaseEventHandle() {
    // If the reply isn't there at once, the check below ends with the message that loading failed,
    // and a later tap can succeed.
    if (!m_ElementModelTypeAndStyle)
        AskForKinds(); // they didn't come the first time
    if (const char* missing = WhatIsMissing())
        return RTCTip::Show(1.5f, missing);
    if (!saveModel || isReleasing_)
        return;
    // Set before the export starts, so that a callback which fails at once can clear it again. Set
    // afterwards, it would stay on and block the panel.
    isReleasing_ = true;
    (*IRTCBuilderModelCreaat::Inst)
        ->ExportObj(saveModel, dataByte,
                    {this, [this](const Json& reply, const std::string& surfaces) {
                         reply.IsNull() ? OnFailed() : Publish(reply["upload_info"], surfaces);
                     }});
}

// Tells whether no other active model stands beside saveModel under its parent. Hidden models
// don't count: with saveModel and one hidden neighbour the answer is true.
bool RTCModelUpdataUI::IsAlone() const {
    const auto& models = saveModel->Parent()->Children();
    return std::ranges::none_of(
        models, [this](const Node* model) { return model->IsActive() && model != &*saveModel; });
}

void RTCModelUpdataUI::Publish(const Json& files, const std::string& surfaces) {
    // The draft is only remembered here. OnPublished deletes it after the save has worked, so a
    // failed one costs the user nothing.
    const auto [replaced, spentDraft] = ModelSaving::HowToPublish(IsAlone());
    SharedCall::Form form{{"element_id", replaced},
                          {"element_sub_type_id", m_typedata.type_id},
                          {"element_third_type_id",
                           m_stylethirddata.type_id.empty() ? "0" : m_stylethirddata.type_id},
                          {"element_name", std::string(engine::Trim(m_nameInput->Text()))},
                          {"element_icon", files["icon"].AsText()},
                          {"element_prefab", files["obj"].AsText()},
                          {"element_shard", surfaces},
                          {"is_sell", 0},
                          {"element_prefab_json", ""},
                          {"element_jb", "0"}};
    // Without a style the field is left out of the form, unlike the third level, which is sent as
    // "0".
    if (!m_styledata.type_id.empty())
        form["style_id"] = m_styledata.type_id;
    if (m_sellToggle->IsOn() && !m_sellInput->Text().empty())
        form["element_jb"] = m_sellInput->Text();
    ModelSaving::Save(form,
                      {this, [=, this](const std::string& id) { OnPublished(id, spentDraft); }});
}

void RTCModelUpdataUI::OnPublished(const std::string& id, const std::string& spentDraft) {
    // An empty id is how a failed save reports itself.
    if (id.empty())
        return OnFailed();
    isReleasing_ = false;
    if (!spentDraft.empty())
        RTCBuildProProxy::ElementMineDelete(spentDraft, {});
    RTCEditorMono::element_id->clear();
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("release_buildmodel",
                                                       Json::Object({{"model_name", id}}));
    Deeds::Tell(TaskFunID::PubModel);
    // leave_ is emptied before it runs, so a later publication can't leave a second time. A user
    // who was called away goes where they were heading, and the ordinary exit below is skipped.
    if (auto leave = std::exchange(leave_, {})) {
        Toast("保存成功");
        return leave();
    }
    Node::FindBehaviour<RTCHeadToolUI>()->ExitRTC([] { Toast("保存成功"); });
}

// Reached from a failed export and from a failed save. The panel stays open with its entries, so
// the user can tap again. A waiting departure is handed to Ask and forgotten here; it has to be
// set anew to follow a later attempt.
void RTCModelUpdataUI::OnFailed() {
    isReleasing_ = false;
    if (auto leave = std::exchange(leave_, {}))
        Node::FindBehaviour<RTCHeadToolUI>()->Ask(leave);
}
