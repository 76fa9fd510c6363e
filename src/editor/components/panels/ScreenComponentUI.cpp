/*
 * Edits which films a screen element plays, in what manner, how loud, and who may control it.
 * DataSet loads the record into the controls and hands the film list to the library; from then on
 * a change in a control goes straight into the record. The library reports changes to OnFilms,
 * which copies the whole list back.
 */
#include "editor/components/panels/ScreenComponentUI.h"

#include "editor/components/DecComponentTotal.h"
#include "editor/components/libraries/ScreenListUI.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/Slider.h"
#include "engine/ui/Label.h"

DESCRIBE(ScreenComponentUI, FoldingPanel,
         FIELDS(AddVideoAction, oldButton, PlayType, VolumeSlider, CountTrans_Text, Percent,
                buttonFetters))

using ObjComponentConfig::VideoBinderSaveData;

static ScreenListUI& Library() { return *DecComponentTotal::Instance()->screenListUI; }

// In the order of the list.
static constexpr int Types[] = {0, VideoBinderSaveData::Singing, VideoBinderSaveData::LightShow};

void ScreenComponentUI::Created() {
    FoldingPanel::Created();
    AddVideoAction->clicked.Add({this, [] { Library().List_But_Default->Click(); }});
    oldButton->clicked.Add({this, [] { Library().List_But_real->Click(); }});
    buttonFetter.EventBut(this, buttonFetters);
    buttonFetter.callback = {this, [this](int limit) { m_Componnetdata->ControlLimit = limit; }};
    PlayType->changed.Add({this, [this](int row) { m_Componnetdata->playType = Types[row]; }});
    VolumeSlider->changed.Add({this, [this](float volume) {
                                   m_Componnetdata->Volume = volume;
                                   ShowState();
                               }});
}

void ScreenComponentUI::DataSet() {
    FlodUiBase::DataSet();
    const auto& data = *m_Componnetdata;
    films_ = std::make_shared<std::vector<Film>>(data.screenVideos);
    std::erase(*films_, nullptr);
    // A limit out of range picks the nearest button: with three buttons, 7 selects the last and -1
    // the first. There must be at least one button.
    buttonFetter.SetCurrentBut(buttonFetters[std::size_t(
        std::clamp(data.ControlLimit, 0, int(buttonFetters.size()) - 1))]);
    // The row is the type's position in Types. An unknown type shows row 0, and setting it
    // silently leaves the record's value alone.
    const auto* type = std::ranges::find(Types, data.playType);
    PlayType->SetValueSilently(type == std::end(Types) ? 0 : int(type - Types));
    VolumeSlider->SetValueSilently(data.Volume);
    Library().AddDecType(films_, {this, &ScreenComponentUI::OnFilms});
}

void ScreenComponentUI::OnFilms(int, const Film&, bool) {
    m_Componnetdata->screenVideos = *films_;
    ShowState();
}

void ScreenComponentUI::ShowState() {
    CountTrans_Text->SetText(ToText(films_->size()));
    // Rounded rather than cut off, so 0.678 shows as 68%.
    Percent->SetText(Format("{0}%", int(std::lround(m_Componnetdata->Volume * 100))));
}
