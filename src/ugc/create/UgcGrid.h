// UgcGrid: works to choose from, several in a row, below a card that scrolls away with them.
//
//   grid->Show({{.icon = goods->goods_icon, .name = goods->goods_name, .open = {this, open}}});
#pragma once

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

struct UgcWork {
    std::string icon, name;
    std::string about = ""; // who made it, or what else is said of it
    int likes = 0, uses = 0;
    std::string jb = "0", zs = "0"; // the price in coins and in diamonds, of which one counts
    Callback<> open;
    enum class Kind { Work, New } kind = Kind::Work; // New: one that the user makes
    // Only a look, until the page loads anew. Rows that scroll away and come back share it.
    std::shared_ptr<bool> isLiked = std::make_shared<bool>(false);
};

class UgcCell final : public Behaviour {
    DESCRIBED(UgcCell)

    void Show(const UgcWork& work);
    void Open() { open_(); }
    void Like(bool isLiked) { *isLiked_ = isLiked; }

private:
    // From the template; some kinds of cells have only a few of them.
    Ref<engine::Picture> Icon;
    Ref<engine::Label> Name, About, Likes, Uses, Cost;
    Ref<Node> New, Counts, Taken, Price, Coin, Diamond;
    Callback<> open_;
    std::shared_ptr<bool> isLiked_;
};

class UgcGrid final : public Behaviour {
    DESCRIBED(UgcGrid)

    void Show(std::vector<UgcWork> works);
    void Begin(const std::vector<UgcWork>& works); // until others come, if they do
    void SetNote(const std::string& text);         // on the card

protected:
    void Created() override;

private:
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int index);

    // From the template.
    Ref<engine::ListView> list;
    Ref<Node> nothing;
    int columns = 2;

    std::vector<UgcWork> works_;
    std::string note_;
};
