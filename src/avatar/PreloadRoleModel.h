// PreloadRoleModel: a plain figure that stands for somebody until their clothes are there. It sits on the
// avatar's template.
#pragma once

namespace engine {
class Model;
}

class PreloadRoleModel final : public Behaviour {
    DESCRIBED(PreloadRoleModel)

    void ShowPreloadRole(bool isShow);
    void ShowBodies(bool isShow);

    bool isWearing = false; // it stands there
    Callback<> loadCompleteCb;

private:
    List<Ref<Node>> hideBodies; // the parts of the avatar that don't show meanwhile
    Ref<engine::Model> preloadModel;
    Ref<Node> figure; // while it stands there
};
