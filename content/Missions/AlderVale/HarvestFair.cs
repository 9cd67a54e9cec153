/*
 * Describes a fair as a mission: the steps for the player, and the finished ground as its result.
 * Parts leads from the merchant, where two toilets are put out and hauled away, to the power
 * supply, which is laid on the site and set in its places, and then to clearing, dusk and
 * fireworks. The closing step takes the toilets away by the names they were laid out under and the
 * rest by kind and number, so both ends have to change together.
 */
using Kr.Content.Cargo;
using Kr.Content.World;
using Kr.Content.World.Sites;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.AlderVale;

/// <summary>The job that is always there: the first truck and no money are enough for it. It ends with lamps and fireworks.</summary>
internal sealed class HarvestFair : MissionPlan
{
    private const string MERCHANT = "BuildingMerchantEVO1", TOILET = "MobileToilet_01", GENERATOR = Goods.Generator,
        CABLE = Goods.SmallCableDrum, DRUM = Goods.SmallEmptyDrum;

    /// <summary>
    /// Shares of a day, in which noon is 0.5: 0.65 is 15:36 and 0.8 is 19:12.
    /// </summary>
    private const float AFTERNOON = 0.65f, DUSK = 0.8f;

    /// <summary>Everything lies round this place within a small crane's reach, also when it stands a metre beside it.</summary>
    private static readonly Vector2 truck = new(4, 0);

    public override string Id => "EVOI_Event_50x25_01";

    /// <summary>
    /// Parts looks this key up in Layout.Shared to measure the fireworks from the middle of the
    /// site.
    /// </summary>
    public override string Site => "EVO1_Fair_001";

    public override int Fee => 20_000;

    public override Action<Form> Result => FairGround.Build;

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Event,
        buildingType = KrBuildingType.Event,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Plum),
        difficulty = 1,
        timePrediction = 12,
        neededPlayerLevel = 1,
        requiredPlayedMissions = [KrMissionManager.START_TUTORIAL_ID],
        stayInGeneratedList = true,
    };

    /// <summary>
    /// Seen from truck at (4, 0), the farthest place to set anything is the generator's at (6.4,
    /// 6.8): the root of 2.4² + 6.8², about 7.2 m. UseUp takes 1, 2 and 1 pieces, just as many as
    /// the second part has set.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(AFTERNOON, stands: true, KrMissionObjectLifespan.MissionEnd),
                FlyIn(), Note(KrText.Plum, KrText.HarvestFair_note), Hedda(KrText.HarvestFair_first),
                LayOut(new("Fair toilet 1", TOILET, WorldPlaces.PutOutAt(MERCHANT, -1.2f)),
                    new("Fair toilet 2", TOILET, WorldPlaces.PutOutAt(MERCHANT, 1.2f)))),
            Haul(2, TOILET, MERCHANT).Opens(MovingCoach.Hauling(TOILET, truck)),
        ],
        [
            Happens(
                Lay(new("Fair generator", GENERATOR, new(8.6f, 0, 3.4f)), new("Fair cable 1", CABLE, new(9, 0, 1.3f)),
                    new("Fair cable 2", CABLE, new(8.8f, 0, -0.6f)), new("Fair drum", DRUM, new(8.2f, 0, -2.4f))),
                Hedda(KrText.HarvestFair_power)),
            (Set(GENERATOR, isOwn: true, (new(6.4f, 0, 6.8f), 90))
                & Set(CABLE, isOwn: true, (new(3.6f, 0, 6.8f), 0), (new(1.4f, 0, 6.2f), 0))
                & Set(DRUM, isOwn: true, (new(-0.4f, 0, 4.4f), 0)))
                .EachOpens(SettingCoach.Setting(truck, KrText.Hint_takeUp)),
        ],
        [
            Happens(Hedda(KrText.HarvestFair_lamps)),
            Clear().Opens(Hint(KrText.HarvestFair_clear)),
            Complete(Hour(DUSK), UseUp(GENERATOR, 1), UseUp(CABLE, 2), UseUp(DRUM, 1),
                Remove("Fair toilet 1", "Fair toilet 2")),
            Happens(Music("fair"), Fireworks(Layout.Shared[Site].FromMiddle(130, -6)),
                FlyTo(new(new(3.2f, 2.3f, -4.3f), new(12, 4.7f, -6.3f), 62), 11.2f, (new(1.2f, 2.2f, -4.6f), new(12, 3.2f, -4.4f)))),
            Happens(Note(KrText.Plum, KrText.HarvestFair_word)),
        ],
    ];
}
