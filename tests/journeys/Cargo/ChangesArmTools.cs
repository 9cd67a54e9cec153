/*
 * Drives a wheeled excavator by keys through a chain of tool changes: bucket off, narrow bucket on
 * and off, hook on, then a pallet lifted with it. The driver brings the arm into position, and
 * Space lets go of a tool or takes one, which the coupler's state then proves. Each step needs the
 * one before, since a tool can only be taken with an empty coupler. The machine stays where it was
 * put, and only its arm reaches the racks.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// By keys, a wheeled excavator sets down its bucket, takes the narrow one from its rack and puts it back, and lifts a pallet with the
/// hook.
/// </summary>
public sealed class ChangesArmTools : CargoJourney
{
    /// <summary>Metres from the middle of the machine to the racks.</summary>
    private const float Away = 6.6f;

    /// <summary>Metres from one rack to the next.</summary>
    private const float Spacing = 3.5f;

    /// <summary>
    /// These three are set at the start of the play, before any of the methods below uses them.
    /// </summary>
    private KrMachine machine = null!;
    private KrMachineComponentConnector coupler = null!;
    private ExcavatorDriver driver = null!;

    public override bool IsLong => true;

    protected override void Play()
    {
        TakeTheSeat();
        Vector3 racks = Yard.Middle + Yard.ArmToolRacks;
        // Halfway between the two racks and facing them. They lie at 0 and 3.5 along Z and the
        // machine at 1.75, so each is about 6.8 m from its middle.
        machine = Take(KrMachine.MachineID.Ostrin_M18_WheelExcavator, racks + new Vector3(Away, 0.05f, Spacing / 2), -90);
        coupler = machine.GetInChildren<KrMachineComponentConnector>()!;
        driver = new ExcavatorDriver(machine, Step);
        Tap(KeyCode.Tab);
        Until(() => machine.currentMachineState == KrMachineState.Function1, "it stands on its blade and legs", 20);
        KrConnectableMachineComponent bucket = coupler.connectableComponent!;
        // To one side of the machine, away from the racks; the narrow bucket later goes to the
        // other side, so that the two don't meet.
        SetDown(racks + new Vector3(Away, 0, Spacing / 2 + 6), "its bucket");
        Picture("1 set down");

        TakeUp(racks, 0.95f);
        KrConnectableMachineComponent narrow = coupler.connectableComponent!;
        Check(narrow != bucket && narrow.GetInChildren<KrDiggingComponent>() is { fillAmount: 0.5f }, "it has the narrow bucket");
        Picture("2 narrow bucket");
        Check(narrow.GetInChildren<KrDiggingComponent>()!.movementComponent == coupler.GetInParents<KrMovementComponent>(),
            "the arm moves it");
        SetDown(racks + new Vector3(Away - 2, 0, Spacing / 2 - 6.5f), "the narrow bucket");

        TakeUp(racks + new Vector3(0, 0, Spacing), 1.3f);
        KrHookComponent hook = coupler.connectableComponent!.GetInChildren<KrHookComponent>()!;
        Check(hook, "it has the hook");
        LiftAPallet(hook);
    }

    /// <summary>Lowers the arm until the tool stands, and lets go of it.</summary>
    private void SetDown(Vector3 place, string what)
    {
        // The place only gives the direction to turn to. The reach is fixed at 5.5, however far
        // away the place is.
        driver.Reach(5.5f, 3, -90);
        driver.Face(place);
        driver.Reach(5.5f, 1.5f, -70);
        // Lowers the arm in small steps and tries Space after each, while the arm still presses
        // down, until the coupler lets go. The check below tells when 300 tries were not enough.
        for (int i = 0; i < 300 && coupler.connected; i++)
        {
            Hold(KeyCode.DownArrow, 0.12f);
            Press(KeyCode.DownArrow);
            Tap(KeyCode.Space);
            Release(KeyCode.DownArrow);
            Pass(0.1f);
        }
        Check(!coupler.connected, $"{what} is set down");
        Hold(KeyCode.UpArrow, 1.5f);
    }

    /// <summary>Brings the coupler to a tool on its rack.</summary>
    private void TakeUp(Vector3 rack, float height)
    {
        // Raised before it turns, and brought over the tool before it is lowered, so that the
        // coupler comes down on it from above.
        driver.Reach(5, 3.2f, -90);
        driver.Face(rack);
        float forward = Apart(rack, machine.GetPosition());
        driver.Reach(forward, 2, -90);
        driver.Reach(forward, height, -90, 6);
        Tap(KeyCode.Space);
        Pass(0.5f);
        Check(coupler.connected, $"it takes the tool at {rack}; its coupler is at {coupler.Transform.Position}");
        Hold(KeyCode.UpArrow, 1.5f);
    }

    private void LiftAPallet(KrHookComponent hook)
    {
        Vector3 place = machine.GetPosition() + new Vector3(-3, 0, 5.4f);
        KrCargoObject bricks = Place("Pallet_Bricks_01", place with { Y = On(0, 0).Y });
        driver.Reach(5.5f, 3.6f, -90);
        driver.Face(place);
        float forward = Apart(place, machine.GetPosition());
        driver.Reach(forward, 3, -90);
        // Stops as soon as the hook reports something to act on, or after 80 steps; the checks
        // below then tell whether the pallet was taken.
        for (int i = 0; i < 80 && !hook.HasUseForAction; i++) Hold(KeyCode.DownArrow, 0.1f);
        Tap(KeyCode.Space);
        // Space also lets go of tools, so the hook itself could have been dropped instead of
        // taking the pallet.
        Check(coupler.connected, "the button is for the load, not for the hook");
        Check(hook.HasConnectedCargo, $"the hook takes the pallet at {bricks.Transform.Position}; it is at {hook.Transform.Position}");
        Hold(KeyCode.UpArrow, 2);
        Pass(2);
        Picture("3 hook");
        Check(bricks.Transform.Position.Y > place.Y + 0.6f, "the pallet hangs");
        // The cosine of the tilt: about 11 degrees are allowed.
        Check(hook.Transform.Up.Y > 0.98f, "the hook hangs upright");
    }
}
