/*
 * Leads the player from the road to the garage in a single run of steps. He drives to the home
 * base and stores a machine through its context menu, then goes through the motor pool screen and
 * opens and closes the vehicle hall. Hedda speaks at the start, after the storing and at the end.
 * Steps taken in the open use Hint, those in the hall TellInMenu.
 */
using Kr.Events;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.Lessons;

/// <summary>Where the player's own machines are stored, looked at and repaired.</summary>
internal sealed class LookAfterThem : Lesson
{
    public override string Id => KrMissionManager.VEHICLE_MAINTENANCE_ID;

    public override string? Site => null;

    public override Step[][] Parts =>
    [
        [
            Happens(Hedda(KrText.LookAfterThem_begin)),
            Steps.Go("HomebaseEVO1", minutes: 1.5f).Opens(Hint(KrText.LookAfterThem_home)),
            Menu(Undefined, Function.Machine_StoreMachine, KrText.LookAfterThem_store).Opens(Hint(KrText.LookAfterThem_store)),
            Happens(Hedda(KrText.LookAfterThem_stored)),
            Screen(KrUIEventArgs.KrUIEventType.CompanyMenu_Motorpool, isInMenu: true),
            Screen(KrUIEventArgs.KrUIEventType.VehicleHall_Open, isInMenu: true).Opens(TellInMenu(KrText.VehicleHall_Open)),
            Screen(KrUIEventArgs.KrUIEventType.VehicleHall_Close, isInMenu: true).Opens(TellInMenu(KrText.VehicleHall_Close)),
            Happens(Hedda(KrText.LookAfterThem_done)),
        ],
    ];

    /// <summary>
    /// The predicate holds for whatever task it is given, so the hint sets no condition of its own.
    /// </summary>
    private static Act TellInMenu(KrText text) => Coaches.Coach(new KrMissionHint(Word.OverMenu(text), static _ => true));
}
