#pragma once

#include <span>
#include <string_view>

#include "gameBase/net/NetEventListener.h"
#include "gameProtocal/tyrsk/RoleList.h"

namespace tyrsk {

class StepLeader;
class StepReikiRootTalent;
class StepSelectRecord;
class StepShowStory;

/// The wizard: the set-up dialog for a new game. It lists the account's families. For an empty slot, its steps fill in
/// a creation request.
class RecordView : public NetEventListener {
public:
    enum class RecordViewPanelType { None, PanelSelectRecord, PanelShowStory, PanelLeaderInfo, PanelReikiRootTalent };

    void RequestRecordList();
    void InitData(const NET_SIS_enum_role& rsp);
    void ShowPanel(RecordViewPanelType panel);
    /// True unless the list of families is shown, so also during the steps that create a new family.
    bool IsFounding() const;

    void SetRecordIndex(int idx);
    /// `sex` is ES_Man or ES_Woman.
    void SetLeaderInfo(std::string_view name, std::string_view secondName, uint8_t sex,
                       const std::array<int16_t, 9>& nAppearance);
    void SetGenealogy(std::string_view familyGenealogy);
    /// The lists may be shorter than the request's fields. The rest of each field becomes 0.
    void SetRootAndTalent(int32_t root, std::span<const int32_t> nRootType, std::span<const int32_t> nSelectTalent,
                          std::span<const int32_t> nSelectFamily);
    void CreateRecord();
    /// Enters the game with the family of the selected slot.
    void StartGame();

    bool OnNetDisconnected(NetClient::ErrorCode ec) override;
    bool OnNetRecived(Packet&) override { return false; }

private:
    DECLARED(RecordView);

    void OnEnable() override;

    Ref<StepSelectRecord> stepSelectRecord;
    Ref<StepShowStory> stepShowStory;
    Ref<StepLeader> stepLeader;
    Ref<StepReikiRootTalent> stepReikiRootTalent;
    int recordIndex = -1;
    NET_SIC_create_role createRecordData;
};

/// One page of the wizard.
class RecordStep : public Component {
protected:
    using PanelType = RecordView::RecordViewPanelType;

    RecordView& Wizard() const;
};

}  // namespace tyrsk
