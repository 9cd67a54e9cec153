/*
 * Leads a new player through the screen and a first drive in a lent truck, on the map itself and
 * not on a site. The first part opens parts of the screen and the truck's menu, the second sets
 * the pedals before one gate and the lever before the next, and the third offers two bays. Use
 * changes the way of driving, and each bay closes with its own setting, so the bay in which the
 * player parks decides which one stays.
 */
using Kr.Content.World;
using Kr.Events;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using InputElement = Kr.UI.KrUIVirtualInput.InputElement;
using Setting = Kr.Mission.KrActionChangeSettings.Setting;

namespace Kr.Content.Missions.Lessons;

/// <summary>
/// What is where on the screen, and two ways to drive: one gate by the pedals, one by the lever. Where the player parks, that way stays.
/// </summary>
internal sealed class FreshStart : Lesson
{
    /// <summary>
    /// The loan and the menu step both take this, so the lights are asked of the truck that was
    /// lent.
    /// </summary>
    private const KrMachine.MachineID Truck = Ostrin_T66_Dumper6x4;

    /// <summary>
    /// Both halves count from a bay's middle, which makes a bay 6.4 metres wide and 14 long.
    /// </summary>
    private const float HalfLength = 7, HalfWidth = 3.2f, MinutesToPark = 0.8f, SecondsToRead = 3;

    /// <summary>On the map: over the open ground east of the chutes, where nothing stands in the way of a first drive.</summary>
    private static readonly Vector2 start = new(-12, -864), firstGate = new(22, -862), secondGate = new(40, -838);

    /// <summary>
    /// The middles are 12 metres apart in x, which leaves 5.6 metres between the two bays.
    /// </summary>
    private static readonly Vector2 pedalBay = new(20, -806), leverBay = new(32, -806);

    public override string Id => "Tutorial_25x25_FreshStart_01";

    /// <summary>
    /// Without a site the places here are map coordinates, so Park has to set useWorldPosition.
    /// </summary>
    public override string? Site => null;

    /// <summary>
    /// Steps.Go is written out because the Go inherited from Lesson hides the imported one. The
    /// lever is still set when the third part begins, so the pedal bay has to switch back to the
    /// buttons.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens(LendAt(Truck, start.X, start.Y, 90, isEntered: true), Hedda(KrText.FreshStart_begin)),
            Screen(KrUIEventArgs.KrUIEventType.CameraSelection_Open),
            Screen(KrUIEventArgs.KrUIEventType.LocationSelection_Open),
            Screen(KrUIEventArgs.KrUIEventType.MissionObjective),
            Menu(Truck, Function.Machine_EnableLights, KrText.FreshStart_lights).Opens(Hint(KrText.FreshStart_lights)),
        ],
        [
            Happens(Use(Setting.KrAccelerationModel_Buttons), Hedda(KrText.FreshStart_pedals)),
            Steps.Go(firstGate.X, firstGate.Y).Opens(Explain(InputElement.Button_Accelerate), Pause(SecondsToRead),
                Explain(InputElement.Button_Brake), Pause(SecondsToRead), Hint(KrText.FreshStart_byPedals)),
            Happens(Use(Setting.KrAccelerationModel_Slider)),
            Steps.Go(secondGate.X, secondGate.Y).Opens(Explain(InputElement.Slider_Throttle), Pause(SecondsToRead),
                Explain(InputElement.Slider_Steer), Pause(SecondsToRead), Hint(KrText.FreshStart_byLever)),
        ],
        [
            Happens(Hedda(KrText.FreshStart_choose)),
            Park(pedalBay).Opens(Hint(KrText.FreshStart_park)).Closes(Use(Setting.KrAccelerationModel_Buttons))
            | Park(leverBay).Closes(Use(Setting.KrAccelerationModel_Slider)),
            Happens(Hedda(KrText.FreshStart_done)),
        ],
    ];

    private static Act Use(Setting way) => Act.Of<KrActionChangeSettings>("Use " + way, change => change.setting = way);

    /// <summary>Stop in a marked bay.</summary>
    private static Step Park(Vector2 bay) => Step.Of<KrConditionMachineTrigger>("Park", MinutesToPark, condition =>
    {
        condition.areaType = KrMissionAreaType.Area;
        condition.useWorldPosition = true;
        condition.checkMachineIsStanding = true;
        condition.showIndicator = true;
        condition.leadsThere = bay == pedalBay; // one arrow at a time
        condition.showPosts = false;
        // The corners follow the edge round. For the pedal bay, Corner(-1, -1) lies at 20 - 3.2
        // and -806 - 7, so at (16.8, -813) on the map.
        condition.markerPoints = [Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1)];

        Vector3 Corner(int x, int z) => Layout.Shared.Ground.On(bay + new Vector2(x * HalfWidth, z * HalfLength));
    });
}
