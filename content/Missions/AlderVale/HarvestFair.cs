using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Content.World.TestTrack;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.AlderVale;

/// <summary>The job that is always there: the first truck and no money are enough for it. It ends with lamps and fireworks.</summary>
internal sealed class HarvestFair : MissionPlan
{
    private const string MERCHANT = "BuildingMerchantEVO1", TOILET = "MobileToilet_01", GENERATOR = "LargeGenerator",
        CABLE = "DrumSmallCable_01", DRUM = "DrumSmall_01";

    private const float AFTERNOON = 0.65f, DUSK = 0.79f;

    /// <summary>Everything lies round this place within a small crane's reach, also when it stands a metre beside it.</summary>
    private static readonly Vector2 truck = new(4, 0);

    public override string Id => "EVOI_Event_50x25_01";

    public override string Site => "EVO1_Fair_001";

    public override int Fee => 17_000;

    public override Action<Form> Result => static f =>
    {
        Stage(f);
        foreach (var (x, stripes) in new[] { (-20, ShopRed), (-14.5, ShopGreen), (-9, ShopRed), (12, ShopGreen), (17.5, ShopRed) })
            f.At((x, 0, -7), () => Fixtures.Stall(f, stripes));
        for (int i = 0; i < 5; i++) f.At((-16 + i * 7, 0, 1 + i % 2 * 2.6), () => Furniture.Table(f, i % 2 == 0 ? ShopRed : Sailcloth));
        foreach (double z in new[] { -3.5, 6.5 }) Bunting(f, z);
        foreach (double x in new[] { 21, 22.6 }) f.At((x, 0, -9), () => Stores.Toilet(f));
    };

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Event,
        buildingType = KrBuildingType.Event,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Plum),
        difficulty = 1,
        neededPlayerLevel = 1,
        requiredPlayedMissions = ["EVOI_GameStart_25x25_03"],
        stayInGeneratedList = true,
    };

    public override Step[][] Parts =>
    [
        [
            Happens(Hour(AFTERNOON, stands: true, KrMissionObjectLifespan.MissionEnd),
                FlyIn(), Note(KrText.Plum, KrText.HarvestFair_note), Hedda(KrText.HarvestFair_first),
                LayOut(new("Fair toilet 1", TOILET, AtMerchant(-3)), new("Fair toilet 2", TOILET, AtMerchant(3)))),
            Haul(2, TOILET, MERCHANT).Opens(MovingCoach.Hauling(TOILET, 2, AtMerchant(0), truck)),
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
            Crew(Hour(DUSK), UseUp(GENERATOR, 1), UseUp(CABLE, 2), UseUp(DRUM, 1), Remove("Fair toilet 1", "Fair toilet 2"),
                Show(Id, FINISHED)),
            Happens(Music("fair"), Fireworks(-275, -340),
                Fly(9, (Over(-305, -392, 9), Over(-285, -365, 2)), (Over(-270, -394, 12), Over(-275, -360, 3)),
                    (Over(-244, -388, 17), Over(-275, -352, 12)))),
            Happens(Note(KrText.Plum, KrText.HarvestFair_word)),
        ],
    ];

    /// <summary>On his yard, so far to the right of its middle as seen from the street.</summary>
    private static Vector3 AtMerchant(float right) => Layout.Shared[MERCHANT].FromMiddle(right, above: 0.1f);

    /// <summary>For the band, with a roof of cloth.</summary>
    private static void Stage(Form f)
    {
        f.Use(Larch).SolidBlock((-2, 0, -11), (8, 0.9, -6.5));
        foreach (double x in new[] { -1.8, 7.8 })
            foreach (double z in new[] { -10.8, -6.7 }) f.Use(FrameSilver).Beam((x, 0.9, z), (x, 4.2, z), 0.12);
        for (int i = 0; i < 10; i++)
            f.Use(i % 2 == 0 ? ShopRed.On(Engine.SurfaceKind.Cloth) : Sailcloth)
                .Front(i - 2, i - 1, 0, (-11.2, 4), (-8.8, 5), (-6.2, 4), (-6.2, 4.1), (-8.8, 5.1), (-11.2, 4.1));
        for (int i = 0; i < 4; i++) f.Use(WoodDark).Block((i * 1.8, 0.9, -9.2), (i * 1.8 + 0.5, 1.4, -8.7));
    }

    /// <summary>A string of flags and lamps across the square.</summary>
    private static void Bunting(Form f, double z)
    {
        const double High = 4.4, Sag = 0.7, Half = 21;
        Finish[] colours = [ShopRed, Mustard, ShopBlue, ShopGreen];
        foreach (double x in new[] { -Half, Half })
            f.Use(WoodWhite).Solid((x - 0.1, 0, z - 0.1), (x + 0.1, 3, z + 0.1)).Beam((x, 0, z), (x, High + 0.2, z), 0.12);
        int flags = f.Coarse ? 14 : 42;
        for (int i = 0; i < flags; i++)
        {
            double from = Half * (2.0 * i / flags - 1), to = Half * (2.0 * (i + 1) / flags - 1), middle = (from + to) / 2;
            f.Use(OstrinBlack).Beam((from, Height(from), z), (to, Height(to), z), 0.02);
            f.Use(colours[i % colours.Length].On(Engine.SurfaceKind.Cloth))
                .Side(z - 0.01, z + 0.01, 0, (from + 0.1, Height(from)), (to - 0.1, Height(to)), (middle, Height(middle) - 0.45));
            if (i % 14 != 7) continue;
            f.Use(WindowLit).Box((middle - 0.12, Height(middle) - 0.3, z - 0.12), (middle + 0.12, Height(middle), z + 0.12))
                .Light((middle, Height(middle) - 0.3, z));
        }

        static double Height(double x) => High - Sag * (1 - x * x / (Half * Half));
    }
}
