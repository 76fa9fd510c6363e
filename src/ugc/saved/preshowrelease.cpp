/*
 * Gathers a name, a description, a kind and a style for a scene and has OwnScenes publish it, or
 * makes it private again. ShowForm must come before SetTypeStyle, which reads the scene that
 * ShowForm stores. The dropdowns know only texts, so types_ and styles_ keep the records in the
 * same order.
 */
#include "ugc/saved/preshowrelease.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "net/http/SharedCall.h"
#include "social/centre/sections/OwnScenes.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(preshowrelease, MoxForm,
         FIELDS(pubview, priview, dropdown, styledropdown, nameinput, descinput),
         METHODS(PubingScene, PringScene, CloseForm))

void preshowrelease::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    builddata = args.As<Shared<SceneListData>>();
    OwnScenes::ShowTexts(*builddata, nameinput, descinput);
}

void preshowrelease::SetPub(bool pub) {
    pubview->SetActive(pub);
    priview->SetActive(!pub);
}

void preshowrelease::SetTypeStyle(const Types& types, const Styles& styles) {
    types_ = types;
    styles_ = styles;
    List<std::string> kinds, looks;
    for (const auto& type : types)
        kinds.push_back(Translated(type->scene_sub_type_name));
    for (const auto& style : styles)
        looks.push_back(Translated(style->scene_style_name));
    dropdown->SetOptions(kinds);
    // Starts at the scene's own kind, looked up in the same list that fills the dropdown.
    dropdown->SetValue(OwnScenes::KindOf(*builddata, types));
    styledropdown->SetOptions(looks);
    styledropdown->SetValue(0); // not what was chosen for another scene
}

void preshowrelease::PubingScene() {
    // The lists are empty until SetTypeStyle has run, and at() below needs an entry: the third
    // option has the value 2 and takes types_.at(2).
    if (types_.empty() || styles_.empty())
        return Toast("还没有加载出来");
    // Trimmed before the test, so a name of spaces counts as empty; the description goes out as
    // typed.
    const std::string name(engine::Trim(nameinput->Text()));
    if (name.empty())
        return Toast("名字不能为空");
    OwnScenes::Publish(builddata,
                       {.name = name,
                        .about = descinput->Text(),
                        .kind = types_.at(std::size_t(dropdown->Value())),
                        .isPublic = true,
                        .style = styles_.at(std::size_t(styledropdown->Value()))},
                       WhenDone());
}

void preshowrelease::PringScene() { OwnScenes::SetPublic(builddata, false, WhenDone()); }

// A refusal leaves all as it is.
Callback<bool> preshowrelease::WhenDone() {
    // The scene is captured when the request starts. If the form shows another one when the answer
    // comes, it stays open.
    return {this, [this, scene = builddata](bool worked) {
                if (worked && scene == builddata)
                    CloseForm();
            }};
}
