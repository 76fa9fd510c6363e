// MyMessageDataModel: all that is known of the inbox: its rows in the order in which they stand, pinned ones first, and
// how much is unread. Its page and the hub's badge show just this.
#pragma once

#include "social/inbox/JsonMessageMineData.h"
#include "ui/mvc/BaseModel.h"

class MyMessageDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(MyMessageDataModel)
    using Row = Shared<JsonMessageMineList>;
    static constexpr int PageSize = 12;

    static MessagePageType TabOf(int kind); // where rows of a MessageMineType stand

    // -- Its rows -------------------------------------------------------------------------------------------------
    const List<Row>& Rows(MessagePageType tab) const;
    bool GetDataHave(MessagePageType tab) const; // whether any page came
    bool IsComplete(MessagePageType tab) const;
    // The rows from an index on; none: the server has to be asked.
    Shared<JsonMessageMineData> GetMessData(MessagePageType tab, int startIndex, int length) const;
    Row Find(int kind, const std::string& userId) const;
    // The key of a row: each friend has a row, and each other kind has a single one, whatever its id.
    static std::string Key(const JsonMessageMineList& row);

    void SetData(MessagePageType tab, const JsonMessageMineData& page); // a page of the server
    bool IsOutdated() const; // within an answer: something has happened since the question
    void Outdate();

    // -- What happens to them -------------------------------------------------------------------------------------
    // The last message, in a row of its own; it comes to stand below the pinned ones.
    void UpdateMessData_NewsFeed(const Row& news);
    void UpdateMessData(const Row& row);     // something in it is different
    void UpdateMessData_Top(const Row& row); // it was pinned or let go
    void UpdateMessData_Delete(const Row& row);
    void Read(const Row& row); // all of it

    // -- How much is unread; whoever shows it hears MessageTypes::MessageNoreadUpdate ---------------------------------
    int Noread(MessagePageType tab) const { return noread_[int(tab) - 1]; }
    void SetNoread(int messages, int notifications);

    // -- VIP frames of those who wrote, which its rows don't tell ------------------------------------------------------
    struct Frame {
        int level = 0, endTime = 0; // 0: none, or not known yet
        double asked = 0;           // when, since the start
    };
    Map<std::string, Frame> frames; // by user
    void LearnFrame(const std::string& userId, int vipLevel, int vipEnd);

    Listeners<> changed; // rows, or their order

private:
    void Change(const Row& row, int noread);

    Map<int, JsonMessageMineData> mMessagePageDic; // by tab
    std::array<int, 2> noread_{};
    double changedAt_ = 0; // since the start
};
