/*
 * Sets out the mission in which the player pours a floor and brings two pallets to it, from which
 * the workshop is then built. Parts leads through the pouring and the placing, and uses the
 * pallets up once the building stands for them. Result draws the finished state by itself: a slab
 * over the poured one, a trail of bootprints and the workshop. Its measures repeat those of the
 * apron, so both have to be changed together.
 */
using Kr.Content.World.Sites;
using Kr.Events;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.AlderVale;

/// <summary>The company's own workshop: a floor, and on it walls and a roof out of what it has fetched.</summary>
internal sealed class Workshop : MissionPlan
{
    private const KrMachine.MachineID MIXER = Ostrin_T66_Mixer_8x6;

    /// <summary>
    /// Shares of a day: 0.4 × 24 is 9.6, or 9:36, and 0.785 × 24 is about 18:50.
    /// </summary>
    private const float NEXT_MORNING = 0.4f, DUSK = 0.785f;

    /// <summary>
    /// Plan coordinates. The floor reaches from -2.5 to 2.5 across, so pallets at 5.4 stand beside
    /// it and leave it free.
    /// </summary>
    private static readonly Vector2 middle = new(0, 8.5f), bricks = new(5.4f, 9.5f), boards = new(5.4f, 7.6f);

    private static readonly Vector3 print = new(-1.6f, 0.2f, 7.1f);

    /// <summary>Four cubic metres: less than one load.</summary>
    private static readonly Slab apron = Slab.Box(height: 0.2f, middle, width: 5, depth: 4);

    /// <summary>
    /// The mission before this one names this id as the next to start, so the two must agree.
    /// </summary>
    public override string Id => "EVOI_GameStart_25x25_04";

    public override string Site => "EVO1_Homebase_001";

    public override int Fee => 14_000;

    public override Action<Form> Result => static f =>
    {
        const double Over = 0.003, Top = 0.2 + Slab.ABOVE_GROUND + Over; // hides the floor that was poured
        // The apron's outline with its second axis negated: 6.5 to 10.5 becomes -10.5 to -6.5. It
        // is three millimetres larger at the sides and top, since faces in the same plane would
        // flicker.
        f.Use(RawConcrete).Block((-2.5 - Over, -0.1, -10.5 - Over), (2.5 + Over, Top, -6.5 + Over));
        Bootprints(f, Top);
        OwnWorkshop.Build(f, Top);
    };

    /// <summary>After the boots that have walked out over the fresh floor, to all of the workshop.</summary>
    protected override Act Film => FlyTo(new(new(-0.8f, 3.5f, -4), new(0, 1.25f, 6.4f), 58), 8,
        (new(-1.4f, 0.8f, 2.6f), new(0.6f, 1.5f, 8.5f)), (new(-2.2f, 1.2f, 0.4f), new(0.4f, 1.8f, 8)),
            (new(-1.7f, 2.5f, -1.8f), new(0, 1.9f, 7)));

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Homebase_EVOI,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Hedda),
        difficulty = 2,
        playableOnlyOnce = true,
        neededPlayerLevel = 1,
        unlockedBuildingTypes = [KrBuildingType.LandDevelopment, KrBuildingType.StandardHouseResidential],
        requiredPlayedMissions = ["EVOI_GameStart_25x25_03"],
    };

    /// <summary>
    /// The mixer must be there before it can be filled. The pallets are not laid out here and are
    /// marked as not the mission's own: they are the kinds that the required mission before has the
    /// player store. They are used up at the end, or they would stand beside the finished workshop.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Black(), Hour(NEXT_MORNING, stands: true, KrMissionObjectLifespan.MissionEnd),
                Bring(MIXER, new(0, 2.6f), 180, isLent: true, isEntered: true, KrMissionObjectLifespan.SubmissionEnd), Fill(MIXER, 1),
                Bring(DROVIK_VS_D31_DumperCrane, new(8, 4.5f), 0, isLent: true), Pause()),
            Happens(Hedda(KrText.Workshop_shut)),
            Guide(Menu(MIXER, Function.Machine_EnableConcretePouring, KrText.Hint_pour))
            & Pour(apron, minutes: 3, isPaid: false).Opens(PouringCoach.Pouring(middle, "GravelPlantEVO1")),
        ],
        [
            Happens(Hedda(KrText.Workshop_walls)),
            (Set("Pallet_Bricks_01", isOwn: false, (new(bricks.X, 0, bricks.Y), 0))
            & Set("Pallet_Wood_01", isOwn: false, (new(boards.X, 0, boards.Y), 0)))
                .EachOpens(SettingCoach.Setting(middle, KrText.Hint_takeOut)),
            .. Finish(Hour(DUSK, stands: true), UseUp("Pallet_Bricks_01", 1), UseUp("Pallet_Wood_01", 1)),
            Happens(NextMorning(), Hedda(KrText.Workshop_bootprint)),
            Screen(KrUIEventArgs.KrUIEventType.CompanyMenu_Motorpool),
        ],
    ];

    /// <summary>Somebody has walked out over the fresh floor, and has taken some of it along.</summary>
    private static void Bootprints(Form f, double top)
    {
        const int Steps = 12;
        const double Step = 0.6, Beside = 0.12, Yard = 0.037, Heading = -11;
        // The trail starts at Z = -7.1 - 1 = -8.1, which is 1.6 metres from the floor's edge at
        // -6.5.
        f.At((print.X + 0.2, 0, -print.Z - 1), () =>
        {
            for (int i = 0; i < Steps; i++)
            {
                // Steps 0, 1 and 2 lie at 0, 0.6 and 1.2 metres and are still on the floor. Step
                // 3, at 1.8, is the first in the yard, where the height and the colour change.
                bool isInside = i * Step < 1.6;
                f.Use(isInside ? WetConcrete : Concrete.Lighter(24));
                f.At((i % 2 == 0 ? -Beside : Beside, isInside ? top : Yard, i * Step), () => Bootprint(f, i % 2 == 0 ? 1 : -1));
            }
        }, yaw: Heading);
    }

    /// <param name="side">1 for the left boot.</param>
    private static void Bootprint(Form f, int side)
    {
        const double Deep = 0.004;
        // The sole is mirrored by the sign of side. The heel is the same on both sides of its
        // middle and needs no sign.
        f.Top(0, Deep, 0, (-0.05 * side, 0.03), (0.045 * side, 0.03), (0.065 * side, 0.11), (0.07 * side, 0.19), (0.035 * side, 0.26),
                (-0.015 * side, 0.265), (-0.055 * side, 0.21), (-0.065 * side, 0.12))
            .Top(0, Deep, 0, (-0.045, -0.11), (0.045, -0.11), (0.05, -0.02), (-0.05, -0.02));
    }
}
