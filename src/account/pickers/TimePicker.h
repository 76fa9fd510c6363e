// TimePicker: wheels for a date of birth, an age or a country, with a button to take what they show.
#pragma once

namespace engine {
class Button;
}
class DateController;

class TimePicker final : public Behaviour {
    DESCRIBED(TimePicker)

    Callback<std::string> ConfirmAction; // gets the age
    Callback<> CancelAction;

    void SetDate(const std::string& birth); // "2001-03-09"; "" is some date to start with
    void SetAction(const Callback<std::string>& action) { ConfirmActionDate = action; }
    std::string GetDateStr() const; // as SetDate takes it
    std::string GetAgeVal() const;  // without a wheel for it, of who was born on that date
    void SetLocation(const std::string& country);
    std::string GetLocation() const;

protected:
    void FirstRun() override;
    void PerFrame() override;

private:
    std::optional<int> LastDay() const;
    void Confirm();

    Ref<engine::Button> CancelBtn, ConfirmBtn;
    Ref<DateController> Year, Month, Day, Age, Location; // those that the form has
    std::string bitrh;
    Callback<std::string> ConfirmActionDate;
};
