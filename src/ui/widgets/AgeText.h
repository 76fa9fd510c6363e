// AgeText: says in a label how long ago something was, such as "3 min ago", on which day, or how long it takes until then.
// That stays right while its page shows, while it is hidden and while the phone sleeps.
//
//   AgeText::Show(createtime, comment->create_time);
//   AgeText::Show(Time, message->create_time, &DayOf);
#pragma once

namespace engine {
class Label;
}

class AgeText final : public Behaviour {
    DESCRIBED(AgeText)

    using Words = std::string (*)(long long since);
    static std::string Ago(long long since);
    static void Show(const Ref<engine::Label>& label,
                     long long since, // in the server's time; 0: says nothing
                     Words words = Ago);

protected:
    void Enabled() override;

private:
    void Update();
    Routine IEUpdate();

    std::optional<long long> since_;
    Words words_ = Ago;
};
