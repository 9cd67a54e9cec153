using System.Numerics;
using Kr.Content.World;
using Kr.Events;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.AlderVale;

/// <summary>Two pallets have to come home from the merchant's.</summary>
internal sealed class Straps : MissionPlan
{
    private const string MERCHANT = "BuildingMerchantEVO1";

    public override string Id => "EVOI_GameStart_25x25_03";

    public override int Fee => 10_000;

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Hedda),
        difficulty = 2,
        playableOnlyOnce = true,
        needsTerrains = false,
        neededPlayerLevel = 1,
        requiredPlayedMissions = ["EVOI_GameStart_25x25_02"],
        nextMissionToStart = "EVOI_GameStart_25x25_04",
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hedda(KrText.Straps_pallets)),
            Screen(KrUIEventArgs.KrUIEventType.Map_Open),
            Route(KrLocationType.BuildingMerchant),
            Screen(KrUIEventArgs.KrUIEventType.Map_Close),
            Go(MERCHANT),
        ],
        [
            Happens(
                Fill(DROVIK_VS_D31_DumperCrane, 0),
                LayOut(new("Straps bricks", "Pallet_Bricks_01", Yard(-4)), new("Straps wood", "Pallet_Wood_01", Yard(4))),
                Hedda(KrText.Straps_always), Sight()),
            Guide(
                Menu(DROVIK_VS_D31_DumperCrane, Function.Machine_SwitchToCargoMode, KrText.Straps_flatbed),
                Menu(KrLocationType.BuildingMerchant, Function.Location_SpawnLocationBoundMachine, KrText.Straps_fork),
                Hook(minutes: 1), Unhook(),
                Seat(DROVIK_VS_D31_DumperCrane),
                Hook(minutes: 1), Unhook(),
                Menu(DROVIK_VS_D31_DumperCrane, Function.Machine_FixateCargo, KrText.Straps_fix),
                Go("HomebaseEVO1"))
            & Store(1, "Pallet_Bricks_01") & Store(1, "Pallet_Wood_01"),
            Happens(Hedda(KrText.Straps_roof)),
        ],
    ];

    /// <summary>On the merchant's yard, so far to the right of its middle as seen from the street.</summary>
    private static Vector3 Yard(float right)
    {
        Parcel yard = Layout.Shared[MERCHANT];
        return yard.At(right, yard.Depth / 2).At(yard.Level + 0.1f);
    }
}
