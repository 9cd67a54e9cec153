using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// A newcomer lowers the ramps of the low loader with the arrow that points down, and drives the heaviest excavator that it carries onto
/// its deck.
/// </summary>
public sealed class LoadsAHeavyExcavator : Journey
{
    protected override void Play()
    {
        TakeTheSeat();
        KrMachine trailer = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.KR_SemiTrailer_LowLoader)!;
        KrMachine tractor = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.DROVIK_VX_Tractor)!;
        Put(trailer, 10);
        Put(tractor, 14);
        SitIn(tractor.data.machineID);
        tractor.GetInChildren<KrMachineCouplingActive>()!.ToggleMachineConnection();
        Pass(1);
        Hold(KeyCode.DownArrow, 8);

        KrMachine digger = Spawn(KrMachine.MachineID.Dunmar_E34_Excavator, Yard.Middle + new Vector3(-14, 0.1f, -12), heading: 90);
        Step();
        SitIn(digger.data.machineID);
        Press(KeyCode.W);
        for (int i = 0; i < 30 && trailer.MainTransform!.ToLocalPoint(digger.GetPosition()).Z < -8; i++) Pass(1);
        Release(KeyCode.W);
        Pass(1);
        Picture("on the deck");
        Vector3 place = trailer.MainTransform!.ToLocalPoint(digger.GetPosition());
        Check(place.Z > -8.2f && digger.GetPosition().Y > Yard.Middle.Y + 0.7f, $"the excavator is on the deck ({place})");
    }

    private static void Put(KrMachine machine, float along) => machine.SetObject(Yard.Middle + new Vector3(along, 0.1f, -12),
        Turn.Euler(0, 90, 0), SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset, ResetObjectType.ResetDrive);
}
