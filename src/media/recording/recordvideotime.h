// recordvideotime: how long a recording goes on that may only last so long, on a bar that fills.
#pragma once

namespace engine {
class Label;
class Picture;
} // namespace engine

class recordvideotime final : public Behaviour {
    DESCRIBED(recordvideotime)

    int countime = 10; // seconds
    Listeners<> completerecord;

    bool RecordVideo(); // begins or ends; whether it goes on now
    void StartRecord();
    void StopRecord();
    float getcurtime() const { return float(curtime); } // seconds

protected:
    void Created() override;
    void Disabled() override;

private:
    Routine IRecordLoop(int run);
    void Show();

    bool record = false;
    int curtime = 0;
    int run_ = 0; // counts recordings: an earlier one may still wait for its second
    // From the template.
    Ref<engine::Label> time, counttime;
    Ref<engine::Picture> countbar;
    Ref<Node> recordpan; // shows meanwhile
};
