using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>From the first picture into the driver's seat.</summary>
public sealed class StartsACompany : Journey
{
    protected override void Play()
    {
        AllowError("No CameraTarget setup"); // until the machines have their views
        Steps(4);
        Picture("first");
        Await(() => KrAdministration.GameStarted, "the game has started");
        Pass(1);
        Check(KrMachineManager.CurrentMachine, "the player has a machine");
        Picture("seat");
    }
}
