/*
 * Turns buff messages into GameBuffData objects and drops those without a template, so code that
 * uses the resulting list finds a non-null `tmpl` in each.
 */
#pragma once

#include "gameConfigs/tables/BuffTmpl.h"
#include "gameCore/data/BuffList.h"
#include "gameCore/data/GameBuffData.h"

namespace tyrsk {

/// Returns the buffs whose ids BuffTmpl contains.
inline BuffList KnownBuffs(const std::vector<tagBuffMsgInfo>& buffs) {
    BuffList known;
    for (const tagBuffMsgInfo& buff : buffs) {
        if (const auto* tmpl = config::BuffTmpl::Find(buff.dwBuffTypeID))
            known.push_back(std::make_shared<GameBuffData>(buff, tmpl));
    }
    return known;
}

}  // namespace tyrsk
