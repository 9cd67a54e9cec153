/*
 * Checks that a stored machine looks the same when loaded, and that ClearView opens the view to
 * the player's machine without hiding what has to stay. The first test takes a snapshot of all
 * parts with LookAt, destroys the machine, builds another from its template and the stored record,
 * and compares the two snapshots. The others put a machine between an eye and a point to be seen,
 * run ClearView.Update for sixty steps so that a fade can end, and read Shown. They finish with an
 * update that has nothing to see, since ClearView is static and what it holds would outlast the
 * test.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Content.Tests;

/// <summary>A machine that was parked stands there after loading as it did before.</summary>
public sealed class ParkedMachineTests : FleetFixture
{
    /// <summary>Metres by which a part may stand elsewhere.</summary>
    private const float Near = 0.15f;

    private static readonly Vector3 place = new(5, Ground, 5);

    /// <summary>One of each kind.</summary>
    public static TheoryData<KrMachine.MachineID> Kinds => [.. AllMachines.Definitions
        .Where(static machine => machine.Type != KrMachineType.Stationary).GroupBy(static machine => machine.GetType().BaseType)
        .Select(static kind => kind.First().Id)];

    /// <summary>Compactors raised dust for ever, and hot asphalt didn't steam.</summary>
    [Theory, MemberData(nameof(Kinds))]
    public void It_looks_the_same_after_loading(KrMachine.MachineID id)
    {
        KrMachine parked = Park(id, place);
        KrMachineManager.Instance.machineHandler.currentMachine = parked;
        parked.ActivateMachine();
        Seconds(1);
        // The drums roll right up to the moment the machine is left, so whatever rolling switches
        // on or off is part of the comparison.
        foreach (KrRollingComponent drum in parked.machineComponents.OfType<KrRollingComponent>()) drum.EnableRolling(true);
        parked.DeactivateMachine();
        KrMachineManager.Instance.machineHandler.currentMachine = null;
        Seconds(0.2f);
        parked.data.persistenceData = new KrMachinePersistence { machineID = id };
        parked.OnStore();
        // Fetched from the machine again, so it is the right record whether OnStore fills the one
        // above or puts another in its place.
        KrMachinePersistence record = parked.data.persistenceData;
        Dictionary<string, (Vector3 At, string State)> before = LookAt(parked);
        // The pose has to be read before the machine is destroyed; the loaded one is created at
        // place and then moved there.
        KrPoint pose = new(parked.GetPosition(), parked.GetRotation());
        parked.SelfDestruct();
        Seconds(0.1f);

        KrMachine loaded = Resources.Create($"KrVehicles/{id}", place, Quaternion.Identity)!.Get<KrMachine>()!;
        loaded.Init(record);
        loaded.SetObject(pose.position, pose.rotation, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        Seconds(0.2f);
        Dictionary<string, (Vector3 At, string State)> after = LookAt(loaded);
        // The paths are compared first, because the lookup by path below would throw for a part
        // that is missing after loading.
        Assert.Equal(before.Keys.Order(), after.Keys.Order());
        string[] differences = [.. before.Where(part => after[part.Key].State != part.Value.State
                || Vector3.Distance(after[part.Key].At, part.Value.At) > Near)
            .Select(part => $"{part.Key}: {part.Value}, then {after[part.Key]}")];
        Assert.True(differences.Length == 0, string.Join('\n', differences));
    }

    /// <summary>What lies on a truck doesn't fade, and would hang in the air without it. So that only has a gap.</summary>
    [Theory]
    [InlineData(KrMachine.MachineID.Ostrin_W50_WheelLoader, false, 0)]
    [InlineData(KrMachine.MachineID.Ostrin_W50_WheelLoader, true, 0)]
    [InlineData(KrMachine.MachineID.CV_K88_Dumper, false, 2)]
    [InlineData(KrMachine.MachineID.CV_K88_Dumper, true, 2)]
    public void It_does_not_hide_the_players_own(KrMachine.MachineID id, bool follows, float expected)
    {
        KrMachine own = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator), other = Park(id, place + 12 * Vector3.UnitZ);
        Seconds(1);
        if (follows) other.ActivateAutoPilot(new(own));
        // The eye is 24 m along Z from place and the other machine 12 m, so that one stands in the
        // way of the view.
        Vector3 eye = place + new Vector3(0, 4, 24), seen = own.GetPosition() + Vector3.UnitY;
        for (int i = 0; i < 60; i++) ClearView.Update(eye, [seen], [], Clock.Step);
        // The player's own machine, seen whole, has 1. The wheel loader should end at 0, gone, and
        // the dumper at 2, with a gap.
        Assert.Equal(expected, other.GetInChildren<PartedMesh>()!.Shown);
        Assert.Equal(1, own.GetInChildren<PartedMesh>()!.Shown);
        ClearView.Update(eye, [], [], 1);
    }

    /// <summary>Only the machine that towed it made way, and the trailer hid the player's own.</summary>
    [Fact]
    public void A_trailer_that_follows_with_a_helper_does_not_hide_the_players_own()
    {
        KrMachine own = Drive(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        KrMachine tractor = Park(KrMachine.MachineID.DROVIK_VX_Tractor, place + new Vector3(0, 0, 16.3f));
        KrMachine trailer = Park(KrMachine.MachineID.KR_SemiTrailer_LowLoader, place + 12 * Vector3.UnitZ);
        Seconds(1);
        Assert.True(trailer.GetInChildren<KrMachineCouplingPassive>()!.ConnectCoupling(tractor.GetInChildren<KrMachineCouplingActive>()));
        // Only the tractor is told to follow; the trailer has to be recognised through its
        // coupling.
        tractor.ActivateAutoPilot(new(own));
        Vector3 eye = place + new Vector3(0, 4, 24), seen = own.GetPosition() + Vector3.UnitY;
        for (int i = 0; i < 60; i++) ClearView.Update(eye, [seen], [], Clock.Step);
        Assert.Equal(2, trailer.BatchComponent!.whole!.Shown);
        ClearView.Update(eye, [], [], 1);
    }

    /// <summary>
    /// A secured machine never faded. And whoever sat in it saw his own fade as soon as the loader below it had come to rest.
    /// </summary>
    [Theory, InlineData("nobody", 0), InlineData("rider", 1), InlineData("loader", 1)]
    public void On_a_low_loader_it_fades_unless_one_drives_either(string driven, float expected)
    {
        new SceneObject("places").Add<KrPositionManager>();
        KrMachine loader = Park(KrMachine.MachineID.KR_SemiTrailer_LowLoader, place + 12 * Vector3.UnitZ);
        KrMachine rider = Park(KrMachine.MachineID.Kobbin_E05_CompactExcavator, place + 40 * Vector3.UnitZ);
        Assert.True(loader.OwnTransportArea!.Connect(rider));
        Seconds(1);
        if (driven != "nobody") (driven == "rider" ? rider : loader).ActivateMachine();
        // Brings about what happens when the loader comes to rest while somebody sits in the
        // machine on top.
        if (driven == "rider") loader.BatchComponent!.UpdateBounds();
        Seconds(1);
        // Read only after the rider was secured. The view runs level from 12 m on one side of it
        // to 12 m on the other, through a point a metre above its position.
        Vector3 on = rider.GetPosition() + Vector3.UnitY, aside = 12 * Vector3.UnitX;
        for (int i = 0; i < 60; i++) ClearView.Update(on + aside, [on - aside], [], Clock.Step);
        Assert.Equal(expected, rider.GetInChildren<PartedMesh>()!.Shown);
        ClearView.Update(on, [], [], 1);
    }

    /// <summary>Every part by its path, with its place on the machine.</summary>
    private static Dictionary<string, (Vector3 At, string State)> LookAt(KrMachine machine)
    {
        var found = new Dictionary<string, (Vector3, string)>();
        Look(machine.Object, "");
        return found;

        void Look(SceneObject part, string path)
        {
            string own = path;
            // Measured in the machine's own frame, so a small shift of the whole machine doesn't
            // count as a difference in each part.
            Vector3 at = machine.MainTransform!.ToLocalPoint(part.Transform.Position);
            // Siblings of one name are told apart by their order: the second "/Wheel" becomes
            // "/Wheel#2", the third "/Wheel#3", and their children continue that path. Both
            // snapshots must therefore meet them in the same order.
            for (int i = 2; !found.TryAdd(own, (at, Describe(part))); i++) own = $"{path}#{i}";
            for (int i = 0; i < part.Transform.ChildCount; i++)
            {
                SceneObject child = part.Transform.GetChild(i).Object;
                Look(child, $"{own}/{child.Name.TrimEnd("0123456789".ToCharArray())}"); // loads are numbered as they come
            }
        }
    }

    /// <summary>
    /// Gives one word for the part and one for each component, such as "on, seen, solid, frozen". A
    /// component that is added or lost thus changes the text as well as one that is switched. Only
    /// the part's own switch is read, not those of its parents.
    /// </summary>
    private static string Describe(SceneObject part)
    {
        var said = new List<string> { part.ActiveSelf ? "on" : "off" };
        foreach (MeshRenderer shape in part.GetAll<MeshRenderer>()) said.Add(shape.Enabled ? "seen" : "hidden");
        foreach (Collider solid in part.GetAll<Collider>()) said.Add(solid.Enabled ? "solid" : "thin");
        foreach (Body body in part.GetAll<Body>()) said.Add(body.IsKinematic ? "frozen" : "loose");
        foreach (Particles dust in part.GetAll<Particles>()) said.Add(dust.IsPlaying ? "smokes" : "clear");
        return string.Join(", ", said);
    }
}
