// SceneRoleTweenGroup: small scenes of things that come and go together, each a clip of a thing's ClipPlayer.
#pragma once

class SceneRoleTweenGroup final : public Behaviour {
    DESCRIBED(SceneRoleTweenGroup)

    // Plays the clips of that name on all things; `callback` is called when the first of them has ended.
    void Play(const std::string& id, const Callback<>& callback);
    void EventOnCompent(const std::string& id);

protected:
    void Created() override;

private:
    List<Ref<Node>> things; // from the template
    Map<std::string, Callback<>> callbacks_;
};
