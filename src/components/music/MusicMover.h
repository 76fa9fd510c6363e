// MusicMover: what things have in common that grow and turn with one band of the music. The room's AudioPatCommonMono
// tells them how loud it is.
#pragma once

class AudioController;

class MusicMover : public Behaviour {
    DESCRIBED(MusicMover)

    Ref<AudioController> audioController;

protected:
    void FirstRun() override; // by then the thing has its own size
    float Drive() const;      // how loud it is, or 0 below the threshold
    void Move(float drive);

    Vector3 startScale;

private:
    int bandFrequency = 0;
    float threshold = 0;
    bool X = false, Y = false, Z = false;
    float scaleMultiplier = 0;
    bool rotate = false, RotateX = false, RotateY = false, RotateZ = false;
    float speedMultiplier = 0; // degrees in a sixtieth of a second
};

// It moves while no song of the room plays, too, as in silence.
class AudioReactor final : public MusicMover {
    DESCRIBED(AudioReactor)

protected:
    void PerFrame() override;

private:
    bool enable = false;
};
