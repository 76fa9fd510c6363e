#include "games/werewolf/LRSChairCtr.h"

DESCRIBE(LRSChair, Behaviour)
DESCRIBE(LRSChairCtr, CSingletion<LRSChairCtr>)

Map<int, Ref<LRSChair>> LRSChairCtr::chairDic() const { return NotYetBuilt(); }
Ref<LRSChair> LRSChairCtr::GetChairById(int) const { return NotYetBuilt(); }
