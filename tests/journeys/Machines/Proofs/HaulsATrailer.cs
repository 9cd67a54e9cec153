/*
 * Couples a full trailer to a tractor, speeds up to 30 km/h and brakes again. Show places the
 * trailer by the position of the coupling plate, so the tractor must have come to rest first. It
 * fills the trailer only after coupling, drives by keys, and at the end uncouples and destroys
 * what it brought along.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>Gets away with a full trailer, and stops with it.</summary>
public sealed class HaulsATrailer(KrMachine machine, Action step) : Proof(machine, step)
{
    /// <summary>km/h that it makes in so many seconds, and in so many metres it stands again.</summary>
    private const float Wanted = 30, Within = 25, StopsWithin = 25;

    /// <summary>
    /// Only a machine with no trailer yet, since this proof brings its own.
    /// </summary>
    protected override bool IsMeant => Tried == Machine && Machine.data.HasMachineCategory(KrMachineCategory.Coupling);

    protected override void Show(Camera camera)
    {
        Vector3 start = Yard.Middle + new Vector3(26, 0.05f, -43.3f);
        Quaternion ahead = Turn.Euler(0, 90, 0);
        Machine.SetObject(start, ahead, SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset, ResetObjectType.ResetDrive);
        Rest(1);
        KrMachineCouplingActive plate = Machine.GetInChildren<KrMachineCouplingActive>()!;
        // Both head along x, so 0.4 m less in x is just behind the plate; the height is that of
        // the start.
        Vector3 behind = plate.Transform.Position with { Y = start.Y } - new Vector3(0.4f, 0, 0);
        KrMachine trailer = Resources.Create($"KrVehicles/{KrMachine.MachineID.KR_SemiTrailer_Halfpipe}", behind, ahead)!.Get<KrMachine>()!;
        trailer.Init();
        Rest(1);
        plate.ToggleMachineConnection();
        Check(plate.IsConnected, "the trailer hangs on it");
        trailer.GetInChildren<KrBulkCargoComponent>()!.FillState = 1;
        Rest(2);
        Vector3 from = Machine.GetPosition();
        float seconds = 0;
        Hold(KeyCode.W, true);
        // Counts simulated time, and gives up at 25 seconds if the speed isn't reached.
        for (; seconds < Within && Machine.CurrentSpeed < Wanted; seconds += Clock.Delta) Step();
        Hold(KeyCode.W, false);
        camera("5 hauls", new(-12, 5, 10), new(0, 1.5f, -4));
        // One km/h is granted: 29.5 passes, 29 doesn't.
        Check(Machine.CurrentSpeed > Wanted - 1, $"it makes {Wanted} km/h with 20 m³ in {Within} seconds, not {Machine.CurrentSpeed:0}");
        Vector3 braked = Machine.GetPosition();
        Hold(KeyCode.S, true);
        // At 0.5 km/h or less it counts as standing.
        for (int i = 0; i < 600 && Machine.CurrentSpeed > 0.5f; i++) Step();
        Hold(KeyCode.S, false);
        float way = Vector3.Distance(braked, Machine.GetPosition());
        Check(way < StopsWithin, $"it stops within {StopsWithin} m, not {way:0}");
        Figures.Add($"30 km/h in {seconds:0.0} s and {Vector3.Distance(from, braked):0} m, stops in {way:0.0} m");
        // The same toggle now parts them, before the trailer is destroyed.
        plate.ToggleMachineConnection();
        Rest(1);
        trailer.Object.Destroy();
        Step();
    }
}
