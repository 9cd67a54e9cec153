using System.Numerics;
using Kr.Content.World;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.AlderVale;

/// <summary>Two pallets have to come home from the merchant's.</summary>
internal sealed class Straps : MissionPlan
{
    private const string MERCHANT = "BuildingMerchantEVO1", BRICKS = "Pallet_Bricks_01", WOOD = "Pallet_Wood_01";

    /// <summary>Metres within which the pallets are plain to see.</summary>
    private const float NEAR = 22;

    private const float AFTERNOON = 0.64f;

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
            Happens(Hour(AFTERNOON, stands: true, KrMissionObjectLifespan.MissionEnd), Hedda(KrText.Straps_pallets)),
            Go(MERCHANT, minutes: 1.6f).Opens(Hint(KrText.Straps_go)),
        ],
        [
            Happens(
                Fill(DROVIK_VS_D31_DumperCrane, 0),
                LayOut(new("Straps bricks", BRICKS, bricks), new("Straps wood", WOOD, wood)),
                Hedda(KrText.Straps_always)),
            (Store(1, BRICKS) & Store(1, WOOD)).Opens(Coaches.CoachUntil(KrMissionObjectLifespan.SubmissionEnd,
                Find(BRICKS), Send(BRICKS), Find(WOOD), Send(WOOD))),
            Happens(Hedda(KrText.Straps_roof)),
        ],
    ];

    private static readonly Vector3 bricks = Yard(-4), wood = Yard(4);

    private static KrMissionHint Find(string kind) => Tell(KrText.Straps_find, kind, static pallet =>
        KrMachineManager.CurrentMachine is var machine && machine && Vector3.Distance(machine.GetPosition(), pallet.Position) > NEAR);

    private static KrMissionHint Send(string kind) => Tell(KrText.Straps_send, kind, static _ => true);

    /// <summary>A sign hangs over the pallet until it is gone: the truck may hide it, and the merchant's own stand all around.</summary>
    private static KrMissionHint Tell(KrText text, string kind, Func<KrCargoManager.CargoRef, bool> isDue) =>
        new(text, _ => Waiting(kind) is { } pallet && isDue(pallet)) { Goal = _ => Waiting(kind)!.Position };

    private static KrCargoManager.CargoRef? Waiting(string kind) =>
        KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: false).FirstOrDefault();

    /// <summary>On the merchant's yard, so far to the right of its middle as seen from the street.</summary>
    private static Vector3 Yard(float right) => Layout.Shared[MERCHANT].FromMiddle(right, above: 0.1f);
}
