// NoticeList: a list behind one of the inbox's rows, by days. Its template is UI/People/notices; a row there is a
// UI/People/notice with a behaviour of one of the kinds below.
#pragma once

#include "net/http/UntilThere.h"
#include "social/notices/NoticeData.h"
#include "ui/lists/GrowingList.h"

class NoticesController;
class PersonRow;
namespace engine {
class Badge;
class Icon;
class Label;
class Picture;
} // namespace engine

class NoticeList final : public GrowingList {
    DESCRIBED(NoticeList)

    void Renew();                   // also asks for what is new
    void ShowAgain() { Refresh(); } // its rows have changed

protected:
    void Created() override;
    int Count() const override;
    bool IsComplete() const override;
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;
    std::string ThingAt(int index) const override;

private:
    const NoticePages& Pages() const;
    int Kind() const;

    std::string of; // from the template: its controller
    int kind = -1;  // which of its lists; below 0 the controller knows
    Ref<NoticesController> source_;
    UntilThere new_{this};
};

// One row. The rows of a day lie on one card.
class NoticeRow : public Behaviour {
    DESCRIBED(NoticeRow)

    void Set(const Ref<NoticesController>& source, const Shared<NoticeData>& notice, bool isFirst,
             bool isLast);
    virtual void Open(); // the row was tapped
    void OpenPerson();

protected:
    virtual void Show() {}
    void ShowHead(const Ref<engine::Picture>& head) const;

    Ref<NoticesController> source_;
    Shared<NoticeData> notice_;

private:
    Ref<engine::Label> Day;
    Ref<Node> Above, Below; // fill the card's corners between rows
};

class NoticePersonRow final : public NoticeRow { // who follows, or came by
    DESCRIBED(NoticePersonRow)
protected:
    void Show() override;

private:
    Ref<PersonRow> Row;
};

class NoticeDeedRow final : public NoticeRow { // what somebody did with a post
    DESCRIBED(NoticeDeedRow)
    void Open() override;

protected:
    void Show() override;

private:
    Ref<engine::Picture> Head, Post;
    Ref<engine::Label> Name, Tag, Said, What;
    Ref<Node> Like, Words;
};

class NoticeStrangerRow final : public NoticeRow { // what they wrote last
    DESCRIBED(NoticeStrangerRow)
    void Open() override;

protected:
    void Show() override;

private:
    Ref<engine::Picture> Head;
    Ref<engine::Label> Name, Last, Time;
    Ref<engine::Badge> New;
};

class NoticeNewsRow final : public NoticeRow { // of the world
    DESCRIBED(NoticeNewsRow)
    void Open() override;

protected:
    void Show() override;

private:
    std::string Title() const;

    Ref<engine::Picture> Picture;
    Ref<engine::Label> Name, More, Coins, Diamonds;
    Ref<Node> Taken, Bell, CoinsThing, DiamondsThing; // the last ones where it has no picture
};
