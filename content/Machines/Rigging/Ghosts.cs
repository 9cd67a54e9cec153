/*
 * Registers, for a machine's name, a resource whose object carries the near shapes of the
 * machine's model joined into a single mesh, without its moving parts or behaviour.
 */
namespace Kr.Content.Machines;

/// <summary>Machines in one piece, which can't do anything: missions show by them where a machine is wanted.</summary>
internal static class Ghosts
{
    public static void Register(string machine) =>
        Resources.Register($"KrVehiclesVehicleHall/Combined_{machine}", () => Make(machine));

    private static SceneObject Make(string machine)
    {
        var ghost = new SceneObject(machine);
        // Without a model the ghost is an empty object, not null.
        if (Models.Load(machine) is not { } model) return ghost;
        ghost.Add<MeshRenderer>(whole => whole.Mesh = Join(model));
        // Released after Join, which still reads the model's forms.
        Models.Release(machine);
        return ghost;
    }

    private static Mesh Join(ModelAsset model)
    {
        var batch = new KrMeshBatch();
        var places = new Matrix4x4[model.Nodes.Length];
        // Filled in node order, so a parent must come before its children.
        for (int i = 0; i < places.Length; i++)
        {
            ModelAsset.Node node = model.Nodes[i];
            Matrix4x4 parent = node.Parent < 0 ? Matrix4x4.Identity : places[node.Parent];
            // Length stretches z before the node is turned and moved, and children inherit it
            // through the parent's matrix.
            places[i] = Matrix4x4.CreateScale(1, 1, node.Length) * Matrix4x4.CreateFromQuaternion(node.Rotation)
                * Matrix4x4.CreateTranslation(node.Position) * parent;
            if (!node.Hidden && node.Form >= 0) batch.Add(model.Forms[node.Form].Near, places[i]);
        }
        return batch.Take(model.Name);
    }
}
