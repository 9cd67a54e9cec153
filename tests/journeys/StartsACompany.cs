using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>From the first picture into the driver's seat; then the game is left and played again, twice.</summary>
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
        for (int round = 0; round < 2; round++)
        {
            int machines = KrMachineManager.Instance.ActiveMachineData.Count;
            KrAdministration.Instance.InitRestartGame(saveProfile: true);
            Check(!KrAdministration.GameStarted, "the game is left");
            double t = Clock.RealNow;
            Await(() => KrAdministration.GameStarted, "the next game has started");
            Console.WriteLine($"again after {Clock.RealNow - t:0.00} s");
            Pass(1);
            Check(KrMachineManager.Instance.ActiveMachineData.Count == machines, "the same machines are there");
        }
        Picture("again");
    }
}
