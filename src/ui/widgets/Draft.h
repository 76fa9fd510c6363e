// Draft: what the user has begun to write stands in its field again when they come back, also to a new page, until it
// is sent.
//
//   Draft::Show(messageinput, "guestbook " + scene); // what was begun there; from now on it keeps what they type
#pragma once

namespace engine {
class InputField;
}

class Draft final : public Behaviour {
    DESCRIBED(Draft)

    // `about` is the draft's key; "" keeps nothing. Without a draft the field has `now`, what is in use.
    static void Show(const Ref<engine::InputField>& field, const std::string& about,
                     const std::string& now = "");
    static std::string About(const Ref<engine::InputField>& field);
    // The text was sent, perhaps by a page that has gone since: its draft goes, also from a field that shows it now.
    // What was written after it stays.
    static void Forget(const std::string& about, const std::string& text);
    // It was refused after its field was emptied. What was written after it stays.
    static void GiveBack(const std::string& about, const std::string& text);

protected:
    void Created() override;
    void Enabled() override;

private:
    void Keep(const std::string&);
    std::string Begun() const;
    static void ShowAnew(const std::string& about);

    Ref<engine::InputField> field_;
    std::string about_, now_;
};
