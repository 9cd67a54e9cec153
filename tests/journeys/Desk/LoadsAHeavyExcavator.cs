using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// A newcomer lowers the ramps of the low loader with the arrow that points down, drives a heavy excavator onto its deck, is told to secure
/// it, and takes it along.
/// </summary>
public sealed class LoadsAHeavyExcavator : CargoJourney
{
    private KrMachine trailer = null!, tractor = null!;

    public override IEnumerable<string> Cases =>
        [nameof(KrMachine.MachineID.Dunmar_E34_Excavator), nameof(KrMachine.MachineID.Ostrin_E49_Excavator)];

    protected override void Play()
    {
        TakeTheSeat();
        trailer = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.KR_SemiTrailer_LowLoader)!;
        tractor = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.DROVIK_VX_Tractor)!;
        Put(trailer, 10);
        Put(tractor, 14);
        SitIn(tractor.data.machineID);
        tractor.GetInChildren<KrMachineCouplingActive>()!.ToggleMachineConnection();
        Pass(1);
        Hold(KeyCode.DownArrow, 8);

        KrMachine digger = SitInCase();
        Put(digger, -14);
        DriveUp(digger);
        Check(!digger.CanSwitchToMachine(tractor), "nobody leaves a machine that could slide off");
        Choose(KrText.attachMachine);
        Check(digger.IsInTransportMode, "the excavator is secured");
        Travel(digger);
    }

    private static void Put(KrMachine machine, float along) => machine.SetObject(Yard.Middle + new Vector3(along, 0.1f, -12),
        Turn.Euler(0, 90, 0), SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset, ResetObjectType.ResetDrive);

    private void DriveUp(KrMachine digger)
    {
        Press(KeyCode.W);
        for (int i = 0; i < 30 && trailer.MainTransform!.ToLocalPoint(digger.GetPosition()).Z < -8; i++) Pass(1);
        Release(KeyCode.W);
        Pass(1);
        Picture("on the deck");
        Vector3 place = trailer.MainTransform!.ToLocalPoint(digger.GetPosition());
        Check(place.Z > -8.2f && digger.GetPosition().Y > Yard.Middle.Y + 0.7f, $"the excavator is on the deck ({place})");
    }

    private void Travel(KrMachine digger)
    {
        SitIn(tractor.data.machineID);
        Hold(KeyCode.UpArrow, 8);
        KrMovementComponent[] ramps = [.. trailer.machineComponents.OfType<KrMovementComponent>()];
        Check(ramps.Length == 2 && ramps.All(static ramp => ramp.state < 0.05f), "the ramps are up");
        Vector3 from = trailer.MainTransform!.ToLocalPoint(digger.GetPosition());
        float start = tractor.GetPosition().X;
        Hold(KeyCode.W, 5);
        Picture("travels");
        Check(tractor.GetPosition().X > start + 3, "the tractor pulls it");
        CheckNear(0, Vector3.Distance(from, trailer.MainTransform.ToLocalPoint(digger.GetPosition())), 0.02f, "its way on the deck");
    }
}
