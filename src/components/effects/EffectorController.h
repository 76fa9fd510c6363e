// EffectorController: the effects of things that come from the component editor's libraries.
// Not in use yet: LoadControl.
#pragma once

#include "proto/records/PersonList.h"

namespace engine {
class Particles;
}

namespace AnimatorEditor {

class EffectorController {
public:
    using Effect = Shared<PersonList>;

    // Shows or hides them at the node; each is fetched once.
    static void LoadEffector(const std::string& guid, const Ref<Node>& parent,
                             const List<Effect>& effects, bool show);
    // One thing switches others: each entry names an element, of which all show.
    static void LoadControl(const List<Effect>& effects, bool show);

    // None when it can't be had. It may be a holder, whose particles are below it.
    static void LoadParticle(const std::string& name, const Ref<Node>& parent,
                             const Callback<Ref<engine::Particles>>& then);
    static void CommontPartical(const Ref<engine::Particles>& particles, const Effect& effect,
                                bool show);
};

} // namespace AnimatorEditor
