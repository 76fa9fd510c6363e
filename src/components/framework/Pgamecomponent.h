// Pgamecomponent: a panel for developers that lists the kinds of components; the command "components" of the console
// opens it. Those of the room have a tick, and a tap switches them off and on again.
#pragma once

#include "components/framework/ComponentClass.h"

namespace engine {
class Label;
}

class PgamecomponentItem final : public Behaviour {
    DESCRIBED(PgamecomponentItem)

    void SetData(ComponentClass kind);
    void Click();

private:
    Ref<Node> Tick;
    Ref<engine::Label> Label;
    ComponentClass _name = ComponentClass::default_zero;
    bool isshve = false; // the room has some
};

class Pgamecomponent final : public Behaviour {
    DESCRIBED(Pgamecomponent)

    static void Open();
    void OnClick(); // away with it

protected:
    void Created() override;

private:
    Ref<PgamecomponentItem> item;
};
