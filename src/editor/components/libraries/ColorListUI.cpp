/*
 * Builds one dot for each entry of the colour table by copying a sample, then shows or hides the
 * whole palette. Enter sets who listens and clears the marks; each tap goes through Choose, which
 * marks that dot and passes its colour on; Exit hides the palette and drops the listener.
 */
#include "editor/components/libraries/ColorListUI.h"

#include "engine/controls/Button.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/Toggle.h"

DESCRIBE(ColorListUI, AnimatorEditor::AddGroupBase, FIELDS(m_close_but, Dot))

static constexpr const char* colors[] = {
    "#FFFFFF", "#DF1125", "#FC4E12", "#4ADE80", "#FFE0AB", "#8962F8", "#578887", "#D8C9AF",
    "#FB212F", "#FD513B", "#F7F6AF", "#5EBAD9", "#5F41B2", "#5B7971", "#CDA986", "#FC3644",
    "#FC5C42", "#FFDA3A", "#87B9E7", "#A990DD", "#4E6C54", "#CC996D", "#FB0049", "#FD7036",
    "#FECB4D", "#1871AC", "#6273BD", "#525D49", "#B08053", "#FD4154", "#FD7441", "#E8C511",
    "#0F6D8E", "#4662B2", "#638A8D", "#A97D4F", "#EA383A", "#FD820B", "#FAED0B", "#3A6B8E",
    "#474E95", "#788991", "#A17455", "#F12E6D", "#E0694E", "#FFEB6D", "#2C6184", "#757397",
    "#A7AB99", "#A28872"};

void ColorListUI::Created() {
    AddGroupBase::Created();
    *instance_ = this;
    m_close_but->clicked.Add({this, &ColorListUI::Exit});
    for (const char* text : colors) {
        auto dot = Dot->CopyAs(text, Dot->Parent());
        // Switched on explicitly, so the copy shows whatever state the sample is in.
        dot->SetActive(true);
        dot->Get<engine::ColourDot>()->SetColour(httpColor(text));
        dots_.push_back(dot->Get<engine::Toggle>());
        // The dot is already in the list, so the index is its size less one, and it is the same
        // index as in colors. The new state is ignored, because a tap on the marked dot turns it
        // off and Choose has to turn it on again.
        dots_.back()->changed.Add({this, [this, i = int(dots_.size()) - 1](bool) { Choose(i); }});
    }
    Group_Hide();
}

// Each tap counts, also one on the colour that is chosen.
void ColorListUI::Choose(int index) {
    for (int i = 0; i < int(dots_.size()); ++i)
        dots_[std::size_t(i)]->SetOnSilently(i == index);
    if (index >= 0)
        callback(httpColor(colors[index]));
}

void ColorListUI::Enter(const Callback<Colour>& heard) {
    callback = heard;
    // No dot has the index -1, so all marks go and nobody is called.
    Choose(-1);
    Group_Show();
}
void ColorListUI::Exit() {
    Group_Hide();
    callback = {};
}

// A text that does not parse gives a colour with all parts zero instead of an error.
Colour ColorListUI::httpColor(const std::string& cds) {
    return Colour::Parse(cds).value_or(Colour{0, 0, 0, 0});
}
