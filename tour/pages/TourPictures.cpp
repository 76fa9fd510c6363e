// The tour through a feed whose pictures come from the content server.
#include "assets/cache/ResourceManager.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/templates/Template.h"
#include "engine/ui/Picture.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/DongTainewList.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// Makes a post without the server. The number sets its id, age and likes: post 2 is 1,400 older
// than the server's time and has 14 stars. The picture keeps its short path, while the head gets
// its full address.
static Shared<CircleData> Post(int number, const char* author, const char* head,
                               const char* picture, const char* text) {
    auto post = Create<CircleData>();
    post->post_id = ToText(number);
    post->content = text;
    post->create_time = ToText(MainAccountData::Instance()->ServerTime() - number * 700);
    post->album_url_show = picture;
    post->star_num = number * 7;
    post->master = Create<MasterData>();
    post->master->user_id = ToText(number);
    post->master->nickname = author;
    post->master->avatar = MainAccountData::Instance()->cdn_url + "/icon/" + head;
    return post;
}

void TourPictures(Tour& tour) {
    if (!MainAccountData::Instance()) // it tells where the content is
        SignInAsJuno(tour);
    // The feed's list stands here without the page it belongs to, so its controller is made if
    // there is none.
    if (!DongTaiNewController::GetInstance())
        Create<DongTaiNewController>()->Init();
    // The posts are written by hand and handed straight to the list; what has to come over the
    // network is their pictures.
    auto page = Create<CircleList>();
    page->list = {Post(1, "Zola", "heads/07.png", "rooms/greenhouse.webp", "Come and see!"),
                  Post(2, "Mia", "heads/02.png", "rooms/midnight-karaoke.webp", "Who sings?"),
                  Post(3, "Teo", "heads/03.png", "rooms/moon-garden.webp", "Full moon tonight")};
    page->page = 1;
    // As many as there are in the list, so that no further page is left to ask for.
    page->total = int(page->list.size());

    const std::string root = "UGUI/UILayerSys", feed = root + "/feed/DongTainewList";
    engine::BuildTemplate("test/feed", Node::FindInWorld(root));
    tour.Arrive(feed);
    Node::FindInWorld(feed)->Get<DongTainewList>()->ShowList(DongTaiType::Find, page);
    // The feed wasn't opened in the usual way, so its labels are signed on for translation by
    // hand.
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
        Node::FindInWorld(feed));
    tour.Until(
        [&] {
            // The cache is asked by the name each picture was requested with: the short path for
            // the room, the full address for the head. Both kinds must arrive, and the first post
            // stands for them.
            auto cache = ResourceManager::GetInstance();
            return cache->ContainsTexture("rooms/greenhouse.webp") &&
                   cache->ContainsTexture(page->list[0]->master->avatar);
        },
        "the pictures of the feed don't arrive");
    tour.Wait(0.8); // they fade in
    tour.Picture("downloaded-pictures");
    // Entry 1 is the second post, as the list counts from 0.
    Node::FindInWorld(feed)->Get<engine::ListView>()->MoveTo(1);
    tour.Picture("next-post");
    // Takes away the whole test feed, not just the list inside it, so that nothing lies over the
    // pages of later tours.
    DestroyNow(Node::FindInWorld(root + "/feed"));
}
