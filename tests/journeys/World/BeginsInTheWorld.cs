using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Journeys;

/// <summary>A new company begins at its first site in the open world, and finds its machine again after it was left.</summary>
public sealed class BeginsInTheWorld : Journey
{
    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeat();
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Pass(1);
        Picture("seat");
        float away = Layout.Shared["EVO1_Start_001"].Area.DistanceTo(machine.GetPosition().OnMap());
        Check(away < 40, $"the machine stands at the orchard, not {away:0} m away");
        Hold(KeyCode.W, 4);
        Vector3 left = machine.GetPosition();
        Picture("driven");

        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Until(() => !KrAdministration.GameStarted, "the game is left");
        TakeTheSeat(KrProfileSlot.Slot01);
        Vector3 found = KrMachineManager.CurrentMachine!.GetPosition();
        Check(Vector3.Distance(left, found) < 1, $"the machine is found where it was left: {left:0.0}, {found:0.0}");
        Picture("again");
    }
}
