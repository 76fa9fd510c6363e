// Animator: moves a figure: plays the states of a graph on the nodes below its own, fades from one to
// the next, and lets code exchange the clips that the states show.
//
//   animator->CrossFade("walk", 0.2f);     // over a fifth of a walk
//   animator->SetClip("reserved", wave);   // for this animator alone
//   animator->Play("reserved");
//   animator->SetBool("onGround", true);   // the graph may answer with a change
//   if (animator->Now().time >= 1) ...     // played to its end
//
// Clips call their events on this node. The node itself stays where it is, whatever a clip does.
#pragma once

#include "engine/animation/AnimatorGraph.h"
#include "engine/animation/ClipMixer.h"
#include "engine/animation/Figure.h"

namespace engine {

class Animator final : public Behaviour {
    DESCRIBED(Animator)

    Ref<AnimatorGraph> Graph() const { return graph_; }
    // Begins anew with the graph's own clips. Without one, the nodes stay as they are.
    void SetGraph(const Ref<AnimatorGraph>& graph);

    // -- States ----------------------------------------------------------------------------------
    // `from` is how much of it has played already; unset, it starts at the beginning, or at the end
    // if it runs backwards. A state that the graph lacks is logged, and nothing changes.
    void Play(std::string_view state, int layer = 0, std::optional<float> from = {});
    // Over that share of the new state's length.
    void CrossFade(std::string_view state, float share, int layer = 0,
                   std::optional<float> from = {});
    void CrossFadeFor(float seconds, std::string_view state, int layer = 0,
                      std::optional<float> from = {});
    bool HasState(std::string_view state, int layer = 0) const;

    struct Moment {
        std::string_view state; // "" while there is none
        Shared<Clip> clip;      // the one that counts most, if any
        float time = 0;         // in lengths: 1 at its end, 1.5 in the middle of its second round
        float length = 0;       // seconds at normal speed
        bool loops = false;
        bool isFading = false; // others can still be seen
    };
    Moment Now(int layer = 0) const;

    int LayerCount() const { return graph_ ? int(graph_->Layers().size()) : 0; }
    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight); // unknown layers are ignored

    // -- Clips -----------------------------------------------------------------------------------
    // By the names that the graph has for them. A state that is playing goes on with the new clip;
    // what fades out keeps the old one. None brings back the graph's own.
    Shared<Clip> GetClip(std::string_view slot) const;
    void SetClip(std::string_view slot, const Shared<Clip>& clip);
    void ResetClips();
    // By the clip's own name, without reading others.
    Shared<Clip> FindClip(std::string_view name) const;
    std::vector<Shared<Clip>> Clips() const; // all there are, read now

    // -- Parameters ------------------------------------------------------------------------------
    // What the graph doesn't ask for is ignored: simple figures have simple graphs.
    float GetFloat(std::string_view name) const;
    void SetFloat(std::string_view name, float value);
    int GetInt(std::string_view name) const { return int(GetFloat(name)); }
    void SetInt(std::string_view name, int value) { SetFloat(name, float(value)); }
    bool GetBool(std::string_view name) const { return GetFloat(name) != 0; }
    void SetBool(std::string_view name, bool value) { SetFloat(name, value); }

    // -- The figure ------------------------------------------------------------------------------
    void SetBones(const Ref<Skeleton>& bones);
    const Figure& GetFigure();
    Ref<Node> Bone(HumanBone bone) { return GetFigure()[bone]; }
    void LookAt(Vector3 target, const Figure::Look& look); // now, over what is shown

    // Called after the animation with the number of each layer that has `kinematics`.
    Listeners<int> solving;
    float speed = 1; // below 0 it runs backwards

protected:
    void Enabled() override;
    void Disabled() override;

private:
    // A state that plays or still fades out.
    struct Playing {
        int state = 0;
        struct Voice {
            int slot;
            ClipMixer::Bound bound;
            float share;
        };
        std::vector<Voice> voices;
        double time = 0, before = 0; // in lengths
        float fade = 0, faded = 0;   // seconds
        unsigned number = 0;         // tells starts apart
        bool isNew = true;
        bool isMissed = false; // has no clip to show, which has been logged

        const Voice* Loudest() const; // none while it has no clip
    };
    struct Layer {
        float weight;
        std::vector<Playing> playing; // the newest last
    };
    void Prepare();
    Shared<Clip> ClipIn(int slot) const;
    enum class Measure { Seconds, Lengths };
    void Start(int layer, std::string_view state, float fade, Measure, std::optional<float> from);
    void Start(int layer, int state, float fade, Measure, std::optional<float> from);
    void TakeClips(int layer, Playing& playing);
    static float LengthOf(const Playing& playing);
    void Advance();
    void Step(int layer, float seconds);
    void Change(int layer);
    void Mix(int layer);
    void CallEvents(int layer);
    void Solve();

    Ref<AnimatorGraph> graph_, prepared_;
    Ref<Skeleton> bones_;
    std::vector<Layer> layers_;
    std::vector<Shared<Clip>> clips_; // by slot: those of this animator alone
    std::vector<float> parameters_;
    ClipMixer mixer_;
    std::optional<Figure> figure_;
    unsigned started_ = 0;
};

} // namespace engine
