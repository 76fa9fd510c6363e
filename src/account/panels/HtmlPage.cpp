/*
 * Reads an HTML file and puts it on a label as rich text. ToRichText walks through the page once,
 * swapping tags by Replacement and folding white space, then decodes entities and thins out line
 * ends over the whole result.
 */
#include "account/panels/HtmlPage.h"

#include "engine/files/Content.h"
#include "engine/ui/Label.h"

DESCRIBE(HtmlPage, Behaviour, FIELDS(label))

void HtmlPage::Load(const std::string& address) {
    engine::Content::ReadLater(address, {this, [this](const Result<std::string>& html) {
                                             if (html)
                                                 label->SetText(ToRichText(*html));
                                             else
                                                 Log::Error(html.error());
                                             // Sent after a failure as well, so that whoever waits
                                             // for the page can stop waiting.
                                             finished(html.has_value());
                                         }});
}

// What stands in place of a tag.
static std::string Replacement(std::string tag) {
    static const Map<std::string, std::string> tags = {
        {"h1", "\n\n<size=1.5em><b>"},
        {"/h1", "</b></size>\n"},
        {"h2", "\n\n<size=1.2em><b>"},
        {"/h2", "</b></size>\n"},
        {"p", "\n"},
        {"/p", "\n"},
        {"br", "\n"},
        {"ul", "\n"},
        {"/ul", "\n"},
        {"li", "\n• "},
        {"b", "<b>"},
        {"/b", "</b>"},
        {"/a", "</a>"},
    };
    if (tag.starts_with("a href="))
        return "<" + engine::Replace(tag, "\"", "") + ">";
    // The search starts at 1 to keep the slash of a closing tag: "/h1" is looked up whole, while
    // "br/" becomes "br" and "p class=x" becomes "p".
    const std::string* found = tags.Get(engine::ToLower(tag.substr(0, tag.find_first_of(" /", 1))));
    return found ? *found : "";
}

std::string HtmlPage::ToRichText(std::string_view html) {
    if (auto body = html.find("<body"); body != html.npos)
        html.remove_prefix(body);
    std::string text;
    bool isBlank = true; // no text yet, or none since the last line end
    for (std::size_t at = 0; at < html.size();) {
        if (html[at] == '<') {
            auto end = std::min(html.find('>', at), html.size());
            std::string put = Replacement(std::string(html.substr(at + 1, end - at - 1)));
            // After a line end or the bullet's space, white space from the source is dropped.
            // Other tags leave the state as it was.
            isBlank = isBlank || put.ends_with('\n') || put.ends_with(' ');
            text += put;
            at = end + 1;
        } else if (std::isspace(static_cast<unsigned char>(html[at]))) {
            if (!std::exchange(isBlank, true))
                text += ' ';
            ++at;
        } else {
            text += html[at++];
            isBlank = false;
        }
    }
    // "&amp;" comes last: "&amp;gt;" must end as the text "&gt;" and not be decoded twice into
    // ">".
    for (auto [entity, letter] :
         {std::pair{"&nbsp;", " "}, {"&quot;", "\""}, {"&gt;", ">"}, {"&amp;", "&"}})
        text = engine::Replace(text, entity, letter);
    // One pass isn't enough: five line ends become four, then three, then two.
    while (text.contains("\n\n\n"))
        text = engine::Replace(text, "\n\n\n", "\n\n");
    text = engine::Replace(text, "</size>\n\n", "</size>\n"); // a heading stands by its text
    return std::string(engine::Trim(text));
}
