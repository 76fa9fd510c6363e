// eLRSIdentity: the roles of the werewolf game, one bit each in its messages.
#pragma once

ENUM(eLRSIdentity, Observer = 0, Wolf = 1, Witch_nvwu = 2, Prophet_yuyanjia = 4, Hunter = 8,
     Idiot_baici = 16, Civilian_pinmin = 32, Police = 64, Random = 1000)
