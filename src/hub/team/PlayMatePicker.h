// PlayMatePicker: the two tabs of a page where a team chooses something, and the text that it searches.
#pragma once

class PlayMatePicker final : public Behaviour {
    DESCRIBED(PlayMatePicker)

    void ShowFirst(bool isFirst); // the first tab is on, or the second
    void Search(const std::string& text);
    // For lists that show for the first time.
    const std::string& Searched() const { return searched_; }

private:
    Ref<Node> First, Second;
    std::string searched_;
};
