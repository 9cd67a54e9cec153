/*
 * Sets out a first mission in two parts: the player digs a hole with an excavator already entered
 * for them, then takes the truck to the home yard. Parts holds the steps in playing order and
 * draws on the static fields for the hole, its middle and the last hint. Result builds the
 * finished orchard corner round that same middle, so the corner ends up where the digging was. The
 * first act sets the hour and brings both machines, and the second part relies on them.
 */
using Kr.Content.World.Sites;
using Kr.Events;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.AlderVale;

/// <summary>The first twenty minutes of every company begin here: a hole for a tree, and the way home.</summary>
internal sealed class WalnutHole : MissionPlan
{
    /// <summary>A little after seven: low sun down the valley.</summary>
    private const float MORNING = 0.3f;

    /// <summary>
    /// In plan coordinates. Forms count their third axis the other way, so Result negates Y: (-1,
    /// -0.4) becomes (-1, 0, 0.4).
    /// </summary>
    private static readonly Vector2 middle = new(-1, -0.4f);

    /// <summary>Four buckets of earth.</summary>
    private static readonly Patch hole = Patch.Box(height: -0.35f, middle, width: 1.8f, depth: 1.8f);

    public override string Id => KrMissionManager.START_TUTORIAL_ID;

    public override string Site => "EVO1_Start_001";

    public override int Fee => 6000;

    public override int Experience => 100;

    public override Action<Form> Result => static f => OrchardCorner.Build(f, (middle.X, 0, -middle.Y));

    /// <summary>
    /// The next mission is named by its id as plain text, so a change of that id has to be made
    /// here too.
    /// </summary>
    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Special,
        buildingType = KrBuildingType.Special,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Hedda),
        difficulty = 2,
        playableOnlyOnce = true,
        nextMissionToStart = "EVOI_GameStart_25x25_02",
    };

    /// <summary>
    /// Each machine is brought before anything poses or seats it. The hour is held until the
    /// mission's end, so the second part sets none. Complete() comes before the drive, which is
    /// therefore played on a finished job.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(
                Hour(MORNING, stands: true, KrMissionObjectLifespan.MissionEnd),
                Bring(DROVIK_VS_D31_DumperCrane, new(2.9f, -6.8f), 180),
                Bring(Kobbin_E05_CompactExcavator, new(-1, -3.8f), 0, isEntered: true),
                Pose(Kobbin_E05_CompactExcavator, Digger.Excavator.Stick, 0.72f),
                Pose(Kobbin_E05_CompactExcavator, Digger.Excavator.Bucket, 0.52f),
                Fly(6, (Over(-560, -250, 45), Over(-640, -400, 10)), (Over(-635, -350, 22), Over(-680, -410, 4)),
                    (Over(-676, -401, 4), Over(-688, -417, 1))),
                Hedda(KrText.Walnut_flood, KrText.Walnut_hole)),
            Dig(hole, minutes: 2.6f, done: 0.6f)
                .Opens(Coaches.Digging(Kobbin_E05_CompactExcavator, middle, DROVIK_VS_D31_DumperCrane)),
            Happens(Hedda(KrText.Walnut_done)),
            Complete(),
            Happens(FlyRound(new(new(1.4f, 1.1f, -6.6f), new(0, 0.92f, -1.2f), 24), turn: -42, farther: 1.7f, higher: 0.9f,
                seconds: 6)).Numbered(109),
        ],
        [
            Happens(Hedda(KrText.Walnut_truck)),
            Guide(Screen(KrUIEventArgs.KrUIEventType.VehicleSelection_Open))
            & Seat(DROVIK_VS_D31_DumperCrane).Opens(
                Coaches.Coach(
                    new(When.FromTheHall(), When.InTheHall(DROVIK_VS_D31_DumperCrane))
                        { Name = static _ => KrTextManager.GetTranslation(DROVIK_VS_D31_DumperCrane) },
                    new(KrText.Hint_truck, When.All(
                        When.Outside(DROVIK_VS_D31_DumperCrane), When.Not(When.InTheHall(DROVIK_VS_D31_DumperCrane)))))),
            Go("HomebaseEVO1", minutes: 1.2f)
                .Opens(Coaches.Coach(toTheYard))
                .Closes(Hedda(KrText.Walnut_yard)),
        ],
    ];

    /// <summary>
    /// Its condition is constantly true, so the step that opens it decides when it shows. The goal
    /// is looked up only when it is asked for, and must name the same place as the Go step.
    /// </summary>
    private static readonly KrMissionHint toTheYard = new(KrText.Walnut_drive, static _ => true)
    {
        Goal = static _ => World.Layout.Shared["HomebaseEVO1"].FromMiddle(right: 0),
    };
}
