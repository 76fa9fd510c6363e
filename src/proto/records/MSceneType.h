// MSceneType: the kinds of rooms and games. What each is like says its RoomKind. Servers send others too.
#pragma once

ENUM(MSceneType, DEF = 0, NOR = 1, GONGBUILD = 3, TSHOW = 4, XXAING_PK = 5, VIDEO_PK = 6, ZL = 7,
     PARTY = 9, SoulMatch = 10, DDT = 12, songKtv = 13, PartyCinema = 14, LRS9 = 15, LRS10 = 16,
     LRS12 = 17, WHOISSPY = 20, TAIKONGSHA = 30, RobSong = 35, UGCScene = 43, ShopingCenter = 44,
     CorpFarm = 45, SugarRun = 200, DAN = 250, FPS = 300, DMM = 310, School = 320,
     EndlessParkour = 340, LevelParkour = 350, CDR = 360, EYS = 380)
