// HoldInArms: who carries a pet about has it in their arms, whatever the rest of them does.
#pragma once

class RoleBase;

bool HoldInArms(const RoleBase& owner, bool holds); // says whether anything is new
