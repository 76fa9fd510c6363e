/*
 * Fills a panel with one row for each kind of component and lets a row switch its kind in the
 * whole room. Open builds the panel, Created copies the sample row, and a tap on a row goes
 * through SceneElement::ComponentClose.
 */
#include "components/framework/Pgamecomponent.h"

#include "components/framework/SceneElement.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PgamecomponentItem, Behaviour, FIELDS(Tick, Label), METHODS(Click))
DESCRIBE(Pgamecomponent, Behaviour, FIELDS(item), METHODS(OnClick))

void PgamecomponentItem::SetData(ComponentClass kind) {
    _name = kind;
    isshve = SceneElement::HaveComponent(kind);
    Label->SetText(EnumName(kind));
    Tick->SetActive(isshve);
}

void PgamecomponentItem::Click() {
    if (!isshve)
        return;
    // The tick is turned first, because its new state is what ComponentClose is given.
    Tick->SetActive(!Tick->IsSwitchedOn());
    SceneElement::ComponentClose(_name, Tick->IsSwitchedOn());
}

void Pgamecomponent::Open() {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    if (!layer->Find("Pgamecomponent"))
        engine::BuildTemplate("UI/Debug/Pgamecomponent", layer);
}

void Pgamecomponent::Created() {
    Node& sample = item->ThisNode();
    // Runs over the enum's numbers up to and including CDRBornPosSave, so a kind with a higher
    // number gets no row.
    for (int kind = 0; kind <= int(ComponentClass::CDRBornPosSave); ++kind)
        sample.CopyAs(EnumName(ComponentClass(kind)), sample.Parent())
            ->Get<PgamecomponentItem>()
            ->SetData(ComponentClass(kind));
    sample.SetActive(false);
}

void Pgamecomponent::OnClick() { Destroy(&ThisNode()); }
