// HtmlPage: shows a page of text that is written in HTML: headings, paragraphs, lists, bold words and
// links. Everything else of it is left out.
#pragma once

namespace engine {
class Label;
}

class HtmlPage final : public Behaviour {
    DESCRIBED(HtmlPage)

    void Load(const std::string& address); // of a file that the client brings along
    Listeners<bool> finished;              // whether it is there

    static std::string ToRichText(std::string_view html); // as labels show it

private:
    Ref<engine::Label> label;
};
