/*
 * Leads the player through getting a backhoe from the dealer, digging a pit in the shape of a
 * fish, filling it with sand, and looking after skill points in the company menu. One outline,
 * fish, is the hole to dig, the hole to fill and the shape in the finished playground. Before the
 * digging and again before the filling the screen goes black, the hour changes and machines are
 * put in their places, so both start from a known state. The menu steps come only after Finish,
 * with hints chosen by the state of the skills.
 */
using Kr.Content.World.Sites;
using Kr.Events;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.AlderVale;

/// <summary>The first machine that a company buys digs a sandpit for the school. It is a fish.</summary>
internal sealed class Sandpit : MissionPlan
{
    private const float MORNING = 0.38f, NOON = 0.5f, AFTERNOON = 0.62f;

    /// <summary>As drawn by the Committee: the nose to the left. Three cubic metres.</summary>
    private static readonly Patch fish = new(-0.55f,
        new(-2, 0), new(-1.2f, 0.9f), new(0, 1.1f), new(1, 0.6f), new(1.5f, 0.3f), new(2.3f, 1), new(2, 0),
        new(2.3f, -1), new(1.5f, -0.3f), new(1, -0.6f), new(0, -1.1f), new(-1.2f, -0.9f));

    public override string Id => "EVOI_GameStart_25x25_02";

    public override string Site => "EVO1_Start_002";

    public override int Fee => 14_000;

    /// <summary>The most among the first jobs, of which it pays the least: with it the company reaches its second level.</summary>
    public override int Experience => 600;

    /// <summary>
    /// The z of a form runs against the y of a patch, so each corner is flipped: (-1.2, 0.9)
    /// becomes (-1.2, -0.9). As the fish is the same on both sides of its middle line, its shape
    /// stays, and only the direction in which the corners run is turned round.
    /// </summary>
    public override Action<Form> Result =>
        static f => FishPlayground.Build(f, [.. fish.Corners.Select(static corner => new Flat(corner.X, -corner.Y))]);

    /// <summary>Eye to eye with the fish, and then away before it.</summary>
    protected override Act Film => FlyTo(new(new(-9.3f, 2.2f, -7.3f), new(-3.4f, 1.05f, -1.7f), 42), 8,
        (new(-3.9f, 1, -2), new(-1.2f, 0.5f, -0.2f)),
        (new(-4.8f, 1.2f, -2.9f), new(-1, 0.6f, -0.2f)), (new(-7.4f, 2, -5.6f), new(-1.6f, 0.8f, -0.5f)));

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Wren),
        difficulty = 2,
        timePrediction = 15,
        playableOnlyOnce = true,
        neededPlayerLevel = 1,
        requiredPlayedMissions = [KrMissionManager.START_TUTORIAL_ID],
        nextMissionToStart = "EVOI_GameStart_25x25_03",
    };

    /// <summary>
    /// Black comes before each Bring, so that the machines do not jump in plain view. The backhoe
    /// first stands at (0, -6.2) with the player in it, and later at (8, 6), clear of the fish,
    /// which reaches from -2 to 2.3 in length and 1.1 to either side.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(Hour(MORNING, stands: true), FlyIn(), Note(KrText.Wren, KrText.Sandpit_note), Hedda(KrText.Sandpit_teaspoon)),
            Go("VehicleTraderEVO1", toGet: Ostrin_B43_Backhoe).Opens(Hint(KrText.Sandpit_dealer)),
            Screen(KrUIEventArgs.KrUIEventType.VehicleDealer_Open, toGet: Ostrin_B43_Backhoe).Opens(
                Coaches.Buying(Ostrin_B43_Backhoe, "VehicleTraderEVO1", KrText.Sandpit_choose, KrText.Sandpit_goIn)),
            Seat(Ostrin_B43_Backhoe),
        ],
        [
            Go("mission").Opens(Hint(KrText.Sandpit_school)),
            Happens(Black(), Hour(NOON, stands: true), Bring(Ostrin_B43_Backhoe, new(0, -6.2f), 180, isLent: true, isEntered: true),
                Bring(DROVIK_VS_D31_DumperCrane, new(-3.9f, -2.7f), 180, isLent: true), Pause()), // who has sold them is lent others
            Dig(fish, minutes: 2.2f, done: 0.5f).Opens(
                Coaches.Digging(Ostrin_B43_Backhoe, Vector2.Zero, DROVIK_VS_D31_DumperCrane)),
        ],
        [
            Happens(Black(), Hour(AFTERNOON, stands: true), Bring(Ostrin_B43_Backhoe, new(8, 6), 180, isLent: true), Pause()),
            Happens(Hedda(KrText.Sandpit_dirt)),
            Fill(fish, GroundType.SAND, minutes: 1.5f).Opens(
                FillingCoach.Filling(Vector2.Zero, "GravelPlantEVO1", "SAND")),
            .. Finish(),
            Happens(Note(KrText.Wren, KrText.Sandpit_word), Hedda(KrText.Sandpit_hand)),
            Screen(KrUIEventArgs.KrUIEventType.CompanyMenu_Open, isInMenu: true, isWork: false),
            Screen(KrUIEventArgs.KrUIEventType.CompanyMenu_Close, isPointedAt: false, isInMenu: true, isWork: false).Opens(Coaches.Coach(
                new(Word.OverMenu(KrText.Sandpit_skills), static _ => KrSkillSystem.FreePoints > 0 && !IsAtSkills),
                new(Word.OverMenu(KrText.Sandpit_learn), static _ => KrSkillSystem.FreePoints > 0 && IsAtSkills),
                new(Word.OverMenu(KrText.Sandpit_learned), static _ => KrSkillSystem.FreePoints <= 0))),
        ],
    ];

    /// <summary>
    /// Divides the hints of the last step so that just one holds at a time: with points left and
    /// another screen open, the first; with points left and the skills open, the second; with none
    /// left, the third, whatever screen is open.
    /// </summary>
    private static bool IsAtSkills => KrUIManager.OpenScreen == KrUIScreen.ScreenType.ProfileSkills;
}
