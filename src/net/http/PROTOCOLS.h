// PROTOCOLS: where the API is, and the path of each of its operations.
#pragma once

class PROTOCOLS {
public:
    // Where the launch gateway may be, in the order to try: a setting.
    static std::vector<std::string> MainURLs();

    // "" until the gateway has answered. All end with "/".
    static inline PerWorld<std::string> URL;            // the API
    static inline PerWorld<std::string> URL_IP;         // a second way there; "" when there is none
    static inline PerWorld<std::string> VantaEditorUrl; // the editor's own API
    static inline PerWorld<std::string> HotFixUrl;      // resource packages

    // Whoever could not reach the API tries the second way, if there is one.
    static const std::string& GetURL(bool isError) {
        return isError && !URL_IP->empty() ? *URL_IP : *URL;
    }

    static constexpr const char* Login = "user/login";
    static constexpr const char* useractionlist = "user/actionlist";
    static constexpr const char* privacyAgreement = "user/privacyAgreement";
    static constexpr const char* qcodeMine = "user/qcodeMine";
    static constexpr const char* qcodeDiscern = "user/qcodeDiscern";
    static constexpr const char* userGoogleStar = "user/userGoogleStar";
    static constexpr const char* userLike = "user/userLike";
    static constexpr const char* showMine = "user/showMine";
    static constexpr const char* actionlist = "user/actionlist";
    static constexpr const char* userScene = "user/userScene";
    static constexpr const char* user_userGoods = "user/userGoods";
    static constexpr const char* userModellingSet = "user/userModellingSet";
    static constexpr const char* mouldUse = "user/mouldUse";
    static constexpr const char* mouldSave = "user/mouldSave";
    static constexpr const char* mouldDelete = "user/mouldDelete";
    static constexpr const char* mouldSuitCustomDelete = "user/mouldSuitCustomDelete";
    static constexpr const char* mouldElementList = "user/mouldElementList";
    static constexpr const char* mouldElementTypes = "user/mouldElementTypes";
    static constexpr const char* mouldElementClick = "user/mouldElementClick";
    static constexpr const char* mouldData = "user/mouldData";
    static constexpr const char* mouldSuitCustom = "user/mouldSuitCustom";
    static constexpr const char* mouldUser = "user/mouldUser";
    static constexpr const char* mouldUserCurrent = "user/mouldUserCurrent";
    static constexpr const char* mouldSystem = "user/mouldSystem";
    static constexpr const char* mouldFace = "user/mouldFace";
    static constexpr const char* user_userInfo = "user/userInfo";
    static constexpr const char* user_userCircle = "user/userCircle";
    static constexpr const char* user_userScene = "user/userScene";
    static constexpr const char* user_userCloth = "user/userCloth";
    static constexpr const char* user_userShow = "user/userShow";
    static constexpr const char* codeSend = "user/codeSend";
    static constexpr const char* userInfoSet = "user/userInfoSet";
    static constexpr const char* mouldSystemCopy = "user/mouldSystemCopy";
    static constexpr const char* userNewerGuideComplete = "user/userNewerGuideComplete";
    static constexpr const char* user_userGuideComplete = "user/userGuideComplete";
    static constexpr const char* clothMine = "user/clothMine";
    static constexpr const char* userModel = "user/userModel";
    static constexpr const char* languagelist = "user/userLanguageList";
    static constexpr const char* userSearch = "user/userSearch";
    static constexpr const char* userLanguageSet = "user/userLanguageSet";
    static constexpr const char* userTL = "user/userTl";
    static constexpr const char* userRecommendList = "user/userRecommendList";
    static constexpr const char* userListByUserids = "user/userListByUserids";
    static constexpr const char* userSign = "user/userSign";
    static constexpr const char* userSignList = "user/userSignList";
    static constexpr const char* vipSign = "user/vipSign";
    static constexpr const char* vipInfoList = "user/vipInfoList";
    static constexpr const char* userStar = "user/userStar";
    static constexpr const char* userOnlineList = "user/userOnlineList";
    static constexpr const char* userBlackSet = "user/userBlackSet";

    static constexpr const char* paymentFromAdvert = "payment/paymentFromAdvert";
    static constexpr const char* paymentList = "payment/paymentList";
    static constexpr const char* paymentFirst = "payment/paymentFirst";
    static constexpr const char* paymentFromExchange = "payment/paymentFromExchange";
    static constexpr const char* payment_paymentOrder = "payment/paymentOrder";
    static constexpr const char* payment_paymentOrderFinish = "payment/paymentOrderFinish";
    static constexpr const char* payment_paymentOrderInfo = "payment/paymentOrderInfo";

    static constexpr const char* Config = "config/table";
    static constexpr const char* elementListUser = "config/elementListUser";
    static constexpr const char* configSystem = "config/configSystem";
    static constexpr const char* config_language = "config/language";
    static constexpr const char* modelSize = "config/modelSize";

    static constexpr const char* worldAreaBlock = "world/worldAreaBlock";
    static constexpr const char* worldSceneData = "world/worldSceneData";

    static constexpr const char* homeBanner = "home/homeBanner";
    static constexpr const char* homeTitle = "home/homeTitle";
    static constexpr const char* homeTab = "home/homeTab";
    static constexpr const char* homeButton = "home/homeButton";

    static constexpr const char* roolroolList = "room/roomList";
    static constexpr const char* roomVideoList = "room/roomVideoList";
    static constexpr const char* roomhomeTab = "room/homeTab";
    static constexpr const char* roomroomSceneDetail = "room/roomSceneDetail";
    static constexpr const char* roomroomSceneOnline = "room/roomSceneOnline";
    static constexpr const char* roomroomScene = "room/roomScene";
    static constexpr const char* roomDataByRoomType = "room/roomDataByRoomType";
    static constexpr const char* roomagora = "room/roomagora";
    static constexpr const char* roomKtvMusic = "room/roomKtvMusic";
    static constexpr const char* roomKtvChoose = "room/roomKtvChoose";
    static constexpr const char* roomDjMusic = "room/roomDjMusic";
    static constexpr const char* songLibrary = "song/songLibrary";
    static constexpr const char* roomPartySceneList = "room/roomPartySceneList";
    static constexpr const char* roomroomRunwayEnter = "room/roomRunwayEnter";
    static constexpr const char* roomPkDataMould = "room/roomPkDataMould/";
    static constexpr const char* roomPkDataVideo = "room/roomPkDataVideo/";
    static constexpr const char* roomData = "room/roomData/";
    static constexpr const char* roomPartyCreate = "room/roomPartyCreate";
    static constexpr const char* roomPartyRandOne = "room/roomPartyRandOne";
    static constexpr const char* roomPartyRandTimes = "room/roomPartyRandTimes";
    static constexpr const char* roomPartyRandNew = "room/roomPartyRandNew";
    static constexpr const char* roomAiList = "room/roomAiList";
    static constexpr const char* getRoomGameRewsrd = "room/getRoomGameReward";
    static constexpr const char* roomDataBySceneId = "room/roomDataBySceneId";
    static constexpr const char* roomPkData = "room/roomPkData/";
    static constexpr const char* roomPkSelect = "room/roomPkSelect";
    static constexpr const char* roomPkSelectMould = "room/roomPkSelectMould/";
    static constexpr const char* roomPkSelectVideo = "room/roomPkSelectVideo/";
    static constexpr const char* roomFriendInvite = "room/roomFriendInvite";
    static constexpr const char* roomGame = "room/roomGame";
    static constexpr const char* roomPartyTabList = "room/roomPartyTabList";
    static constexpr const char* roomPartyRandPre = "room/roomPartyRandPre";
    static constexpr const char* room_roomVehicle = "room/roomVehicle";
    static constexpr const char* room_roomHotForTeam = "room/roomHotForTeam";

    static constexpr const char* reportroomJoinReport = "report/roomJoinReport";
    static constexpr const char* reportroomStayReport = "report/roomStayReport";
    static constexpr const char* reportroomFollowReport = "report/roomFollowReport";
    static constexpr const char* roomExposureReport = "report/roomExposureReport";
    static constexpr const char* postExposureReport = "report/postExposureReport";

    static constexpr const char* familyAreaList = "family/familyAreaList";
    static constexpr const char* familySceneData = "family/familySceneData";
    static constexpr const char* familySceneList = "family/familySceneList";
    static constexpr const char* familySceneInfo = "family/familySceneInfo";
    static constexpr const char* familyAreaOpen = "family/familyAreaOpen";
    static constexpr const char* familyAreaClear = "family/familyAreaClear";
    static constexpr const char* familySceneMapping = "family/familySceneMapping";
    static constexpr const char* familyFriend = "family/familyFriend";
    static constexpr const char* familyGuideSet = "family/familyGuideSet";
    static constexpr const char* familyRoomStructureList = "family/familyRoomStructureList";
    static constexpr const char* familySceneSave = "family/familySceneSave";
    static constexpr const char* family_familySceneId = "family/familySceneId";

    static constexpr const char* taskHome = "task/taskHome";
    static constexpr const char* taskHomeReceive = "task/taskHomeReceive";
    static constexpr const char* taskHomeComplete = "task/taskHomeComplete";
    static constexpr const char* taskNewer = "task/taskNewer";
    static constexpr const char* taskUser = "task/taskUser";
    static constexpr const char* taskNewerReceive = "task/taskNewerReceive";
    static constexpr const char* taskNewerComplete = "task/taskNewerComplete";
    static constexpr const char* taskDailyComplete = "task/taskDailyComplete";
    static constexpr const char* task_taskDaily = "task/taskDaily";
    static constexpr const char* task_taskDailyReceive = "task/taskDailyReceive";
    static constexpr const char* task_taskDailyComplete = "task/taskDailyComplete";
    static constexpr const char* task_taskFlush = "task/taskFlush";
    static constexpr const char* task_achievementList = "task/achievementList";
    static constexpr const char* task_achievementReceive = "task/achievementReceive";
    static constexpr const char* task_taskRecordTest = "task/taskRecordTest";
    static constexpr const char* task_taskGuide = "task/taskGuide";
    static constexpr const char* task_taskHome = "task/taskHome";
    static constexpr const char* task_taskHomeReceive = "task/taskHomeReceive";
    static constexpr const char* task_taskHomeComplete = "task/taskHomeComplete";
    static constexpr const char* task_taskGuideReceive = "task/taskGuideReceive";
    static constexpr const char* task_taskBegin = "task/taskBegin";
    static constexpr const char* task_taskBeginComplete = "task/taskBeginComplete";
    static constexpr const char* task_taskBeginReceive = "task/taskBeginReceive";
    static constexpr const char* taskRecordForClinet = "task/taskRecordForClient";

    static constexpr const char* showSceneList = "show/showSceneList";
    static constexpr const char* showSceneCreate = "show/showSceneCreate";
    static constexpr const char* showFileList = "show/showFileList";
    static constexpr const char* showMusicList = "show/showMusicList";
    static constexpr const char* showrecommend = "show/showRecommend";
    static constexpr const char* showSave = "show/showSave";
    static constexpr const char* showData = "show/showData";

    static constexpr const char* uploaduploadAlbum = "upload/uploadAlbum";
    static constexpr const char* uploadScene = "upload/uploadScene/";
    static constexpr const char* uploadAlbum = "upload/uploadAlbum";
    static constexpr const char* uploadShow = "upload/uploadShow";
    static constexpr const char* uploadMould = "upload/uploadMould";
    static constexpr const char* uploadAvatar = "upload/uploadAvatar";
    static constexpr const char* uploadElement = "upload/uploadElement";
    static constexpr const char* uploadVoice = "upload/uploadVoice";

    static constexpr const char* albumalbumList = "album/albumList";
    static constexpr const char* albumJoinPk = "album/albumJoinPk";

    static constexpr const char* circlecircleMine = "circle/circleMine";
    static constexpr const char* circlecircleFollow = "circle/circleFollow";
    static constexpr const char* circlecircleNear = "circle/circleNear";
    static constexpr const char* circlecircleRecommend = "circle/circleRecommend";
    static constexpr const char* circlecirclePostComment = "circle/circlePostComment";
    static constexpr const char* circlecirclePostCommentList = "circle/circlePostCommentList";
    static constexpr const char* circlecirclePostCommentReply = "circle/circlePostCommentReply";
    static constexpr const char* circlecirclePostCommentReplyList =
        "circle/circlePostCommentReplyList";
    static constexpr const char* circlefriendFollow = "circle/friendFollow";
    static constexpr const char* circlefriendFollowCancel = "circle/friendFollowCancel";
    static constexpr const char* circlecirclePostStar = "circle/circlePostStar";
    static constexpr const char* circlecirclePostCommentStar = "circle/circlePostCommentStar";
    static constexpr const char* circlePostGoods = "circle/circlePostGoods";
    static constexpr const char* circlePostShowRoom = "circle/circlePostShowRoom";
    static constexpr const char* circlePostShowData = "circle/circlePostShowData";
    static constexpr const char* circleShow = "circle/circleShow";
    static constexpr const char* circlePostCollect = "circle/circlePostCollect";
    static constexpr const char* circlefriendFollowStatus = "circle/friendFollowStatus";
    static constexpr const char* circlePostSpecial = "circle/circlePostSpecial";
    static constexpr const char* circleMusicTab = "circle/circleMusicTab";
    static constexpr const char* circleMusicList = "circle/circleMusicList";
    static constexpr const char* circleMusicCollect = "circle/circleMusicCollect";
    static constexpr const char* circle_friendListNew = "circle/friendListNew";
    static constexpr const char* friendFollow = "circle/friendFollow";
    static constexpr const char* friendFollowCancel = "circle/friendFollowCancel";
    static constexpr const char* friendFollowList = "circle/friendFollowList";
    static constexpr const char* friendInitList = "circle/friendListNew";
    static constexpr const char* friendFansList = "circle/friendFansList";
    static constexpr const char* circlePublish = "circle/circlePublish";
    static constexpr const char* circleUpdate =
        "circle/circleUpdate"; // a show's post gets its film
    static constexpr const char* friendFollowTop = "circle/friendFollowTop";
    static constexpr const char* friendFollowMulti = "circle/friendFollowMulti";
    static constexpr const char* videoMimicTemplate = "circle/videoMimicTemplate";
    static constexpr const char* videoMimicDetail = "circle/videoMimicDetail";

    static constexpr const char* messageNoreadCircle = "message/messageNoreadCircle";
    static constexpr const char* messageCircleList = "message/messageCircleList";
    static constexpr const char* message_messagePrivateRead = "message/messagePrivateRead";
    static constexpr const char* message_messageMine = "message/messageMine";
    static constexpr const char* message_messageCircleList = "message/messageCircleList";
    static constexpr const char* message_messageFansList = "message/messageFansList";
    static constexpr const char* message_messageVisitorList = "message/messageVisitorList";
    static constexpr const char* message_messageStrangerList = "message/messageStrangerList";
    static constexpr const char* message_messageSystemList = "message/messageSystemList";
    static constexpr const char* message_messagePrivateList = "message/messagePrivateList";
    static constexpr const char* message_messagePrivateSend = "message/messagePrivateSend";
    static constexpr const char* message_messageStrangerClear = "message/messageStrangerClear";
    static constexpr const char* message_messageStrangerDelete = "message/messageStrangerDelete";
    static constexpr const char* message_messageRewardReceiveBatch =
        "message/messageRewardReceiveBatch";
    static constexpr const char* message_messageRewardReceiveSingle =
        "message/messageRewardReceiveSingle";
    static constexpr const char* message_messageNodisturb = "message/messageNodisturb";
    static constexpr const char* message_messageTop = "message/messageTop";
    static constexpr const char* message_messageHomeDelete = "message/messageHomeDelete";
    static constexpr const char* message_messageNoread = "message/messageNoread";
    static constexpr const char* message_messagePrivateObtain = "message/messagePrivateObtain";

    static constexpr const char* game = "game/start";
    static constexpr const char* end = "game/play";
    static constexpr const char* revival = "game/revival";
    static constexpr const char* gameRunBallList = "game/musicGameList";
    static constexpr const char* musicGameStar = "game/musicGameStar";
    static constexpr const char* musicGameComment = "game/musicGameComment";
    static constexpr const char* musicGameCommentList = "game/musicGameCommentList";
    static constexpr const char* musicGameCommentReply = "game/musicGameCommentReply";
    static constexpr const char* musicGameCommentStar = "game/musicGameCommentStar";
    static constexpr const char* musicGameStart = "game/musicGameStart";
    static constexpr const char* musicGameEnd = "game/musicGameEnd";
    static constexpr const char* musicGameData = "game/musicGameData";

    static constexpr const char* Sign = "sign/sign";
    static constexpr const char* SignAhead = "sign/ahead";

    static constexpr const char* entertreasure = "treasure/enter";
    static constexpr const char* opentreasure = "treasure/open";
    static constexpr const char* treasure = "treasure/click";

    static constexpr const char* upgrade = "attr/upgrade";

    static constexpr const char* Buy = "theme/buy";
    static constexpr const char* Equip = "theme/equip";
    static constexpr const char* fission = "theme/fission";
    static constexpr const char* themefission = "theme/fission";

    static constexpr const char* share = "fission/share";
    static constexpr const char* vd = "fission/vd";
    static constexpr const char* cqgaward = "fission/cqg";

    static constexpr const char* Lottery = "lottery/lottery";

    static constexpr const char* skillup = "skill/upgrade";

    static constexpr const char* kunbuy = "kun/buy";
    static constexpr const char* kunmove = "kun/move";
    static constexpr const char* kunequip = "kun/equip";
    static constexpr const char* kundiscard = "kun/discard";

    static constexpr const char* dmaward = "dmission/getrewards";

    static constexpr const char* sall = "mall/buy";

    static constexpr const char* getdata = "client/get";
    static constexpr const char* savedata = "client/set";

    static constexpr const char* scenePhotoList = "scene/scenePhotoList";
    static constexpr const char* scenePhotoUpload = "scene/scenePhotoUpload";
    static constexpr const char* sceneMusicListSystem = "scene/sceneMusicListSystem";
    static constexpr const char* sceneMusicList = "scene/sceneMusicList";
    static constexpr const char* sceneMusicAdd = "scene/sceneMusicAdd";
    static constexpr const char* sceneMusicDelete = "scene/sceneMusicDelete";
    static constexpr const char* sceneMessageTop = "scene/sceneMessageTop";
    static constexpr const char* sceneMessageDelete = "scene/sceneMessageDelete";
    static constexpr const char* sceneMineCreate = "scene/sceneMineCreate";
    static constexpr const char* sceneElementMapping = "scene/sceneElementMapping";
    static constexpr const char* sceneElementMould = "scene/sceneElementMould";
    static constexpr const char* sceneElementMusic = "scene/sceneElementMusic/"; // VantaEditorUrl's
    static constexpr const char* sceneElementMappingNew = "scene/sceneElementMappingNew";
    static constexpr const char* sceneMineSave = "scene/sceneMineSave";
    static constexpr const char* sceneElementList = "scene/sceneElementList";
    static constexpr const char* sceneElementTypes = "scene/sceneElementTypes";
    static constexpr const char* sceneUgcSystem = "scene/sceneUgcSystem";
    static constexpr const char* sceneUgcUserList = "scene/sceneUgcUserList";
    static constexpr const char* sceneElementBuy = "scene/sceneElementBuy";
    static constexpr const char* sceneElementRemove = "scene/sceneElementRemove";
    static constexpr const char* sceneRedecorateSave = "scene/sceneRedecorateSave/";
    static constexpr const char* sceneMineSavePreview = "scene/sceneMineSavePreview/";
    static constexpr const char* sceneMessageLeave = "scene/sceneMessageLeave";
    static constexpr const char* sceneMessageList = "scene/sceneMessageList";
    static constexpr const char* sceneMine = "scene/sceneMine";
    static constexpr const char* sceneMineData = "scene/sceneMineData";
    static constexpr const char* sceneCommentList = "scene/sceneCommentList";
    static constexpr const char* scenePkRank = "scene/scenePkRank";
    static constexpr const char* sceneCommentReply = "scene/sceneCommentReply";
    static constexpr const char* sceneComment = "scene/sceneComment";
    static constexpr const char* sceneCommentStar = "scene/sceneCommentStar";
    static constexpr const char* sceneMineShard = "scene/sceneMineShard";
    static constexpr const char* sceneMineTimeline = "scene/sceneMineTimeline";
    static constexpr const char* sceneMineTimelineJudge = "scene/sceneMineTimelineJudge";
    static constexpr const char* sceneMineTimelineDialog = "scene/sceneMineTimelineDialog";
    static constexpr const char* sceneMineTimelineElement = "scene/sceneMineTimelineElement";
    static constexpr const char* sceneSettingList = "scene/sceneSettingList";
    static constexpr const char* sceneSettingData = "scene/sceneSettingData";
    static constexpr const char* sceneSettingSave = "scene/sceneSettingSave";
    static constexpr const char* sceneMineOpen = "scene/sceneMineOpen";
    static constexpr const char* sceneMineDelete = "scene/sceneMineDelete";
    static constexpr const char* sceneChangeName = "scene/sceneChangeName";
    static constexpr const char* sceneMineTop = "scene/sceneMineTop";
    static constexpr const char* sceneSystem = "scene/sceneSystem";
    static constexpr const char* sceneStar = "scene/sceneStar";
    static constexpr const char* sceneCollect = "scene/sceneCollect";
    static constexpr const char* sceneTypesAndStyles = "scene/sceneTypesAndStyles";
    static constexpr const char* userStarList = "scene/userStarList";
    static constexpr const char* userRoomJoinList = "scene/userRoomJoinList";

    static constexpr const char* elementSystem = "element/elementSystem";
    static constexpr const char* elementUgcUpload = "element/elementUgcUpload";
    static constexpr const char* elementUgcList = "element/elementUgcList";
    static constexpr const char* elementUgcTypes = "element/elementUgcTypes";
    static constexpr const char* elementUgcSystem = "element/elementUgcSystem";
    static constexpr const char* elementUgcTimes = "element/elementUgcTimes";
    static constexpr const char* elementUgcEnter = "element/elementUgcEnter";
    static constexpr const char* element_elementListByElementids =
        "element/elementListByElementids";
    static constexpr const char* elementMineTop = "element/elementMineTop";
    static constexpr const char* elementMineDelete = "element/elementMineDelete";
    static constexpr const char* elementModelData = "element/elementModelData";
    static constexpr const char* elementModelBanner = "element/elementModelBanner";
    static constexpr const char* elementModelList = "element/elementModelList";
    static constexpr const char* elementModelTypes = "element/elementModelTypes";
    static constexpr const char* elementModelUpload = "element/elementModelUpload";

    static constexpr const char* gardenInit = "garden/gardenInit";
    static constexpr const char* gardenEnter = "garden/gardenEnter";
    static constexpr const char* gardenSeedList = "garden/gardenSeedList";
    static constexpr const char* gardenSeedSow = "garden/gardenSeedSow";
    static constexpr const char* gardenPlantClear = "garden/gardenPlantClear";
    static constexpr const char* gardenSeedHarvest = "garden/gardenSeedHarvest";
    static constexpr const char* gardenSeedWatering = "garden/gardenSeedWatering";
    static constexpr const char* gardenSeedDisinsection = "garden/gardenSeedDisinsection";
    static constexpr const char* gardenFlush = "garden/gardenFlush";

    static constexpr const char* shopGoodsLike = "shop/shopGoodsLike";
    static constexpr const char* shopGoodsCollect = "shop/shopGoodsCollect";
    static constexpr const char* shopGoodsTab = "shop/shopGoodsTab";
    static constexpr const char* shopGoodsDesigner = "shop/shopGoodsDesigner";
    static constexpr const char* shopGoodsBanner = "shop/shopGoodsBanner";
    static constexpr const char* shopGoodsRecommend = "shop/shopGoodsRecommend";
    static constexpr const char* shopGoodsList = "shop/shopGoodsList";
    static constexpr const char* shopGoodsTypes = "shop/shopGoodsTypes";
    static constexpr const char* shopGoodsInfo = "shop/shopGoodsInfo";
    static constexpr const char* shopGoodsCart = "shop/shopGoodsCart";
    static constexpr const char* shopGoodsBuy = "shop/shopGoodsBuy";
    static constexpr const char* shopGoodsCondition = "shop/shopGoodsCondition";
    static constexpr const char* shopGoodsTabTypes = "shop/shopGoodsTabTypes";
    static constexpr const char* shopTitle = "shop/shopTitle";
    static constexpr const char* shopTab = "shop/shopTab";
    static constexpr const char* shop_shopGoodsListByGoodsids = "shop/shopGoodsListByGoodsids";
    static constexpr const char* shop_shopGoodsBuy = "shop/shopGoodsBuy";
    static constexpr const char* shopGoodsBuySpecial = "shop/shopGoodsBuySpecial";
    static constexpr const char* shopGoodsBuyFromAdvert = "shop/shopGoodsBuyFromAdvert";

    static constexpr const char* petStroke = "pets/petsStroke";
    static constexpr const char* petFollow = "pets/petsFollow";
    static constexpr const char* petList = "pets/petsList";
    static constexpr const char* petData = "pets/petsData";
    static constexpr const char* petsFollowSimple = "pets/petsFollowSimple";

    static constexpr const char* bottle_bottlePick = "bottle/bottlePick";
    static constexpr const char* bottle_bottleThrow = "bottle/bottleThrow";

    static constexpr const char* bagList = "bag/bagList";
    static constexpr const char* bagUse = "bag/bagUse";
    static constexpr const char* bagClick = "bag/bagClick";
    static constexpr const char* bagTab = "bag/bagTab";
    static constexpr const char* bagCheck = "bag/bagCheck";
    static constexpr const char* bagObtain = "bag/bagObtain";
    static constexpr const char* bagDestroy = "bag/bagDestroy";
    static constexpr const char* cooking = "bag/cooking";
    static constexpr const char* bagActionWear = "bag/bagActionWear";
    static constexpr const char* bagActionList = "bag/bagActionList";

    static constexpr const char* giftsSend = "gifts/giftsSend";
    static constexpr const char* giftsList = "gifts/giftsList";
    static constexpr const char* sendGiftsWishMoney = "gifts/sendGiftsWishMoney";
    static constexpr const char* cancelGiftsWish = "gifts/cancelGiftsWish";
    static constexpr const char* makeGiftsWish = "gifts/makeGiftsWish";
    static constexpr const char* giftsWishList = "gifts/giftsWishList";
    static constexpr const char* sendGiftsWishGoods = "gifts/sendGiftsWishGoods";

    static constexpr const char* recordSugarmanLine = "record/recordSugarmanLine";

    static constexpr const char* tasksceneList = "taskscene/tasksceneList";
    static constexpr const char* tasksceneComplete = "taskscene/tasksceneComplete";
};
