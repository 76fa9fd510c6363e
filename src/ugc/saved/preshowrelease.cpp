#include "ugc/saved/preshowrelease.h"

#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "net/http/SharedCall.h"
#include "ugc/saved/preshowscene.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(preshowrelease, MoxForm,
         FIELDS(pubview, priview, dropdown, styledropdown, nameinput, descinput),
         METHODS(PubingScene, PringScene, CloseForm))

void preshowrelease::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    builddata = args.As<Shared<SceneListData>>();
    nameinput->SetText(builddata->scene_name);
    descinput->SetText(builddata->scene_desc);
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
        kinds.push_back(type->scene_sub_type_name);
    for (const auto& style : styles)
        looks.push_back(style->scene_style_name);
    dropdown->SetOptions(kinds);
    styledropdown->SetOptions(looks);
}

void preshowrelease::PubingScene() {
    if (types_.empty() || styles_.empty())
        return Toast("还没有加载出来");
    const auto type = types_.at(std::size_t(dropdown->Value()));
    const auto style = styles_.at(std::size_t(styledropdown->Value()));
    const std::string name = nameinput->Text(), about = descinput->Text();
    auto keep = [=, scene = builddata] {
        scene->scene_name = name;
        scene->scene_desc = about;
        scene->scene_type_id = type->scene_type_id;
        scene->scene_sub_type_id = type->scene_sub_type_id;
    };
    Send({{"scene_id", builddata->scene_id},
          {"scene_name", name},
          {"scene_desc", about},
          {"type_id", type->scene_type_id},
          {"type_sub_id", type->scene_sub_type_id},
          {"style_id", style->scene_style_id},
          {"public", "1"}},
         true, keep);
}

void preshowrelease::PringScene() {
    Send({{"scene_id", builddata->scene_id}, {"public", "0"}}, false, {});
}

// A refusal leaves all as it is.
void preshowrelease::Send(const SharedCall::Form& form, bool pub, const Callback<>& keep) {
    auto done = [=, self = Ref(this), scene = builddata](const Json&) {
        keep(); // also when the page has gone
        if (self && scene == self->builddata)
            self->CloseForm();
        if (auto page = preshowscene::viewstance())
            page->SetPub(scene, pub);
    };
    SharedCall::Ask(PROTOCOLS::sceneMineOpen, form, Callback<Json>(done),
                    [](const Json&) { Toast("操作失败"); });
}
