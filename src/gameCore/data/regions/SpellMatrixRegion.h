/*
 * Declares a store of formation records by id, with listeners for its changes. The four changing
 * methods update the map first and notify afterwards. They pass at most an id, so a listener looks
 * up the record itself with GetSpellMatrix, which returns null for an unknown id.
 */
#pragma once

#include <cstdint>
#include <memory>

#include "Zevrin.CoreModule/ListenerList.h"
#include "Zevrin.CoreModule/OrderedMap.h"
#include "gameBase/Prelude.h"
#include "gameCore/data/Cache.h"

namespace tyrsk {

namespace dulm {
// Forward declarations are enough, because this header handles these types only by reference or
// shared_ptr.
struct S2C_ChangeZhenFaPkState;
struct S2C_InitZhenFa;
struct S2C_UpdateZhenFa;
struct ZhenFaSync;
}  // namespace dulm

/// The formations that the player's family has placed.
class SpellMatrixRegion {
public:
    /// Notified in the order of registration.
    class SpellMatrixListener {
    public:
        // The whole set was replaced, so anything derived from the old formations is out of date.
        virtual void Init() {}
        virtual void UpdateOrAddspellMatrix(int32_t /*nId*/) {}
        // The formation is already gone from the map at this time.
        virtual void RemoveSpellMatrix(int32_t /*dwId*/) {}

    protected:
        ~SpellMatrixListener() = default;
    };

    void AddSpellMatrixListener(SpellMatrixListener* listener) { spellMatrixListener.Add(listener); }
    void RemoveSpellMatrixListener(SpellMatrixListener* listener) { spellMatrixListener.Remove(listener); }

    const OrderedMap<int32_t, std::shared_ptr<dulm::ZhenFaSync>>& spellMatrixes() const { return spellMatrix; }
    std::shared_ptr<dulm::ZhenFaSync> GetSpellMatrix(int32_t nId) const;

    void SetSpellMatrix(const dulm::S2C_InitZhenFa& data);
    void AddOrUpdatespellMatrix(const dulm::S2C_UpdateZhenFa& data);
    void RemovespellMatrix(int32_t nId);
    void UpdatePkState(const dulm::S2C_ChangeZhenFaPkState& data);

private:
    ListenerList<SpellMatrixListener> spellMatrixListener;
    OrderedMap<int32_t, std::shared_ptr<dulm::ZhenFaSync>> spellMatrix;
};

}  // namespace tyrsk
