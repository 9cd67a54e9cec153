using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Journeys;

/// <summary>A journey with cargo in the real game, on the court of the test track.</summary>
public abstract class CargoJourney : Journey
{
    /// <summary>Seconds in which a piece that was put down comes to rest.</summary>
    private const float Settles = 1.2f;

    protected static Vector3 On(float x, float z, float y = 0.03f) => Yard.Middle + new Vector3(x, y, z);

    /// <summary>Puts a new machine on the court and the player into it.</summary>
    protected KrMachine Take(KrMachine.MachineID id, Vector3 at, float heading = 0)
    {
        if (!KrMachineManager.Instance.GetMachine(id)) Spawn(id, at, heading);
        return SitIn(id);
    }

    protected KrCargoObject Place(string id, Vector3 at, float heading = 0)
    {
        string uid = KrCargoManager.Instance.InstantiateCargoObject(id, at, Turn.Euler(0, heading, 0));
        Pass(Settles);
        return Find(uid);
    }

    protected static KrCargoObject Find(string uid)
    {
        KrCargoObject? cargo = KrCargoManager.Instance.GetCargoByUID(uid)?.obj;
        Check(cargo, $"cargo {uid} stands in the world");
        return cargo!;
    }

    /// <summary>Leaves the game and comes back to the machine that was driven.</summary>
    protected void SaveAndLoad()
    {
        KrMachine.MachineID driven = KrMachineManager.CurrentMachineID;
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Until(() => !KrAdministration.GameStarted, "the game is left");
        TakeTheSeat();
        Pass(1);
        if (KrMachineManager.CurrentMachineID != driven) SitIn(driven);
    }

    /// <summary>Metres between two places on the ground.</summary>
    protected static float Apart(Vector3 a, Vector3 b) => new Vector2(a.X - b.X, a.Z - b.Z).Length();
}
