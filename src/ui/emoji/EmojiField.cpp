/*
 * Holds a message to 50 letters and makes its field higher as lines are added. Count(), Cut() and
 * ToSend() walk the text with Next(), so they agree on where a letter ends. Changes to the field
 * arrive in OnChanged(), which cuts what is too much; LateFrame() follows the number of lines that
 * were laid out.
 */
#include "ui/emoji/EmojiField.h"

#include "engine/controls/InputField.h"
#include "engine/layout/LayoutSize.h"
#include "engine/ui/Label.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(EmojiField, Behaviour, FIELDS(anyLength))

// -- Letters -------------------------------------------------------------------------------------------------

std::size_t EmojiField::EmojiLength(std::string_view text) {
    constexpr std::string_view tag = "<sprite=";
    if (!text.starts_with(tag))
        return 0;
    std::size_t end = text.find_first_not_of("0123456789", tag.size());
    // At least one digit and the closing bracket are needed: the tag of emoji 12 gives 8 + 2 + 1 =
    // 11, and one without digits gives 0.
    return end != text.npos && end > tag.size() && text[end] == '>' ? end + 1 : 0;
}

// `at` must lie before the end of the text.
std::size_t EmojiField::Next(std::string_view text, std::size_t at) {
    if (std::size_t emoji = EmojiLength(text.substr(at)))
        return at + emoji;
    // One byte is passed in any case, so that the callers' loops end. The bytes 10xxxxxx that
    // follow belong to the same UTF-8 character: a Chinese one of three bytes is one step.
    do
        ++at;
    while (at < text.size() && (text[at] & 0xC0) == 0x80);
    return at;
}

int EmojiField::Count(const std::string& text) {
    int count = 0;
    for (std::size_t at = 0; at < text.size(); at = Next(text, at))
        ++count;
    return count;
}

std::string EmojiField::Cut(const std::string& text, int most) {
    std::size_t at = 0;
    for (int i = 0; i < most && at < text.size(); ++i)
        at = Next(text, at);
    return text.substr(0, at);
}

std::string EmojiField::ToSend(const std::string& text) {
    std::string sent;
    for (std::size_t at = 0, next; at < text.size(); at = next) {
        next = Next(text, at);
        std::string letter = text.substr(at, next - at);
        sent += EmojiLength(letter) ? "\u200B<size=2.4em>" + letter + "</size>" : letter;
    }
    return sent;
}

// -- The field -----------------------------------------------------------------------------------------------

void EmojiField::Created() {
    field_ = Get<engine::InputField>();
    field_->changed.Add({this, &EmojiField::OnChanged});
}

void EmojiField::Add(const std::string& emoji) {
    field_->SetCaret(field_->Text().size());
    field_->Insert(emoji);
}

void EmojiField::OnChanged(const std::string& text) {
    // The 50th letter already brings the message, though nothing is cut until there are more.
    if (anyLength || Count(text) < Most)
        return;
    // Whoever types on at the limit sees the message at most about once a second.
    if (Clock::SinceStart() - prompted_ > 1) {
        prompted_ = Clock::SinceStart();
        Toast("不能超过50字");
    }
    if (Count(text) == Most)
        return;
    // Letters that are too many go from before the caret, where they were typed.
    const std::string behind = Cut(text.substr(field_->Caret())),
                      before = Cut(text.substr(0, field_->Caret()), Most - Count(behind));
    // With 30 letters before the caret and 25 behind it, those behind stay and the first 25 before
    // it are kept. The caret then goes back between the two parts.
    field_->SetText(before + behind);
    field_->SetCaret(before.size());
}

void EmojiField::LateFrame() {
    auto label = ThisNode().Find("View/Text")->Get<engine::Label>();
    // An empty field counts as one line, which brings it back to its first height.
    int lines = field_->Text().empty() ? 1 : int(label->Layout().Lines().size());
    if (std::exchange(lines_, lines) == lines)
        return;
    auto size = Get<engine::LayoutSize>();
    // Taken at the first change of lines, before this method has set a height of its own; later
    // heights build on it and don't add up.
    if (height_ == 0)
        height_ = size->Preferred().y;
    const float height = height_ + float(lines - 1) * label->Style().lineHeight;
    size->SetLeast({size->Least().x, height}); // also where a keyboard leaves little room
    size->SetPreferred({size->Preferred().x, height});
}
