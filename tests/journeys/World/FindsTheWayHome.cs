using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Machines are never lost: one that drives into the river is fished out, saved places where nothing can stand send it home, and whatever
/// stands far away is still there when the player comes back.
/// </summary>
public sealed class FindsTheWayHome : Journey
{
    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        Parcel home = Layout.Shared["HomebaseEVO1"];
        KrMachine other = Spawn(KrMachine.MachineID.Ostrin_W50_WheelLoader, home.Stands[0].At(home.Level + 0.1f));
        Spawn(KrMachine.MachineID.DROVIK_VX_Tractor, home.Stands[4].At(home.Level + 0.1f));
        Vector3 left = other.GetPosition();
        KrMachine machine = SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);

        Line river = Landscape.Courses[0];
        Put(machine, river.At(river.Length / 2).At(Plan.WaterLevel + 2));
        Until(() => KrMachineRescue.IsLost(machine), "the tractor sinks", 20);
        Pass(1);
        Picture("in the river");
        Until(() => !KrMachineRescue.IsLost(machine), "the tractor is fished out", 20);
        Pass(1);
        Picture("fished out");

        foreach (string yard in new[] { "HomebaseEVO3", "HomebaseEVO2" })
        {
            KrLocation there = KrLocationManager.Instance.GetLocation(yard)!;
            machine.SetToLocation(there, true, false, SetObjectParams.ClearResetStore, instant: false);
            Step();
            double start = Clock.UnscaledNow;
            Until(static () => !KrAdministration.GameLoading, $"the tractor is at {yard}", LoadingTime);
            Check(Clock.UnscaledNow - start < 6, $"the way to {yard} takes no {Clock.UnscaledNow - start:0.0} s");
            Pass(1);
            float level = Layout.Shared[yard].Level;
            Check(MathF.Abs(machine.GetPosition().Y - level) < 2.5f, $"it stands on the ground of {yard}: {machine.GetPosition():0.0}");
            Picture(yard);
        }
        Check(Vector3.Distance(left, other.GetPosition()) < 0.1f, "the loader stands where it was left");

        Put(machine, new(720, -15, 350));
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        Until(static () => !KrAdministration.GameStarted, "the game is left");
        TakeTheSeat(KrProfileSlot.Slot01);
        Check(!KrMachineRescue.IsLost(KrMachineManager.CurrentMachine!), "a machine that was under ground stands on firm ground again");
        Picture("home");
    }

    private static void Put(KrMachine machine, Vector3 place) =>
        machine.SetObject(place, Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
}
