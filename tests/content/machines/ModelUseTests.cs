/*
 * Follows a model's mesh from loading to destruction, as machines, loading ahead and the hall take
 * it and let it go. The tests keep a reference to the mesh and ask IsDestroyed after its users are
 * gone. Where loading ahead or the hall is involved they poll with a time limit, because the
 * result need not be there at once. The last test compares a combined mesh with the parts it
 * stands for.
 */
using System.Numerics;
using Kr.Content.Hall;
using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

public sealed class ModelUseTests : FleetFixture
{
    private const KrMachine.MachineID Id = KrMachine.MachineID.Quist_C11_Compactor;

    [Fact]
    public void A_model_is_in_memory_as_long_as_a_machine_needs_it()
    {
        KrMachine first = Park(Id, new(0, 0, 0)), second = Park(Id, new(10, 0, 0));
        Mesh mesh = first.GetInChildren<PartedMesh>()!.Mesh!;
        Assert.Same(mesh, second.GetInChildren<PartedMesh>()!.Mesh);
        first.Object.DestroyNow();
        Assert.False(mesh.IsDestroyed);
        second.Object.DestroyNow();
        Assert.True(mesh.IsDestroyed);
        // Parking once more after the last user has gone must load a live mesh, not hand out the
        // destroyed one.
        Assert.False(Park(Id, new(0, 0, 0)).GetInChildren<PartedMesh>()!.Mesh!.IsDestroyed);
    }

    [Fact]
    public void A_model_that_was_loaded_ahead_goes_with_its_machine_or_makes_room_for_others()
    {
        ModelsAhead.Load(Id);
        KrMachine machine = Park(Id, new(0, 0, 0));
        Mesh mesh = machine.GetInChildren<PartedMesh>()!.Mesh!;
        machine.Object.DestroyNow();
        Assert.True(SpinWait.SpinUntil(() => mesh.IsDestroyed, 5000));

        ModelsAhead.Load(Id);
        // This load is the test's own hold on the asset and is paired with the Release below;
        // without that the wait could not show that ten other models push this one out.
        ModelAsset looked = Models.Load($"{Id}")!;
        foreach (MachineDefinition other in AllMachines.Definitions.Where(static machine => machine.Id != Id).Take(10))
            ModelsAhead.Load(other.Id);
        Models.Release($"{Id}");
        Assert.True(SpinWait.SpinUntil(() => looked.Mesh.IsDestroyed, 5000));
    }

    /// <summary>Somebody goes through the dealer's list quickly.</summary>
    [Fact]
    public void A_model_that_came_too_late_for_the_hall_goes_again()
    {
        const KrMachine.MachineID Next = KrMachine.MachineID.Kobbin_E05_CompactExcavator;
        SceneObject? first = HallModels.Make(Id);
        // Load and Release together give a reference to look at later without keeping the model in
        // memory.
        ModelAsset late = Models.Load($"{Id}")!;
        Models.Release($"{Id}");
        if (first) first.DestroyNow(); // it may have come in time on a busy computer
        SceneObject? shown = null;
        // Make gives null until the model is ready, so it is asked again and again; the assignment
        // counts as true once there is an object.
        Assert.True(SpinWait.SpinUntil(() => shown = HallModels.Make(Next), 20000));
        Assert.True(late.Mesh.IsDestroyed);
        shown!.DestroyNow();
    }

    /// <summary>Missions show by it where a machine is wanted.</summary>
    [Fact]
    public void A_machine_in_one_piece_has_the_shape_of_its_parts()
    {
        const KrMachine.MachineID Crane = KrMachine.MachineID.BR_M60_MobileCrane;
        Bounds whole = Resources.Create($"KrVehiclesVehicleHall/Combined_{Crane}")!.Get<MeshRenderer>()!.Mesh!.Bounds;
        // Vertices are taken to world space but the combined bounds stay in the mesh's own, so
        // they match only while the created model stands unturned at the origin.
        Bounds parts = Bounds.Of([.. from part in Models.Create($"{Crane}")!.GetAllInChildren<MeshRenderer>()
            from vertex in part.Mesh!.Vertices
            select part.Transform.ToWorldPoint(vertex)]);
        Assert.InRange(Vector3.Distance(parts.Min, whole.Min) + Vector3.Distance(parts.Max, whole.Max), 0, 0.01f);
    }
}
