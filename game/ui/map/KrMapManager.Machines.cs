using Kr.MachineSystem;

namespace Kr.UI;

// Plain models stand on the map in place of the machines.
public sealed partial class KrMapManager
{
    /// <summary>Metres above a machine from which the map's ground is looked for, and how far down.</summary>
    private const float SearchHeight = 50, SearchDepth = 100;

    private static readonly Color32 boxColor = new(41, 128, 185);

    /// <summary>
    /// Without a manager the list is empty, so the loops simply do nothing.
    /// </summary>
    private static List<KrMachine.MachineData> Machines => KrMachineManager.Instance ? KrMachineManager.Instance.ActiveMachineData : [];

    private void LoadMapMachines()
    {
        MeshCollider? ground = loadedTemplate!.GetInChildren<MeshCollider>();
        if (!ground) Log.Info("No Mesh Collider for Map found");
        foreach (KrMachine.MachineData machine in Machines)
            if (machine.IsInstantiated && machine.machineInstance is { } real && real)
                LoadMapMachine(machine, StandOn(ground, machine, real.GetPosition()), real.GetRotation());
    }

    private void LoadMapMachine(KrMachine.MachineData machine, Vector3 position, Quaternion rotation)
    {
        string path = $"KrVehiclesMap/{machine.machineID}_MapDummy";
        // MakeBox always returns an object, so the check below only catches a template that could
        // not be created.
        SceneObject? dummy = Resources.Exists<Template>(path) ? Resources.Create(path) : MakeBox(machine, path);
        if (!dummy) return;
        dummy.Transform.SetParent(loadedTemplate!.Transform);
        dummy.Transform.SetPose(position, rotation);
    }

    private SceneObject MakeBox(KrMachine.MachineData machine, string path)
    {
        Log.Warning($"There is no {path}: the map shows a box.");
        Vector3 size = machine.triggerSize;
        string name = machine.machineID.ToString();
        var box = new SceneObject(name);
        MeshRenderer? other = loadedTemplate!.GetInChildren<MeshRenderer>();
        box.Add<MeshRenderer>(part =>
        {
            part.Mesh = KrMeshCreator.CubeCenterBottom(size.X, size.Y, size.Z, name, boxColor);
            // Without a construction site material the box borrows that of the first renderer
            // found in the template.
            part.Material = constructionSiteMaterial ?? (other ? other.Material : null);
        });
        return box;
    }

    /// <summary>Where the model has a ground of its own, machines stand on that.</summary>
    private static Vector3 StandOn(MeshCollider? ground, KrMachine.MachineData machine, Vector3 place)
    {
        if (!ground) return place;
        var hits = new List<RayHit>();
        // The ray covers 50 m above to 50 m below the machine: at height 20 it runs from 70 down
        // to -30. Hits on colliders other than the map's ground are passed over.
        Physics.RaycastAll(place + Vector3.UnitY * SearchHeight, -Vector3.UnitY, hits, SearchDepth);
        foreach (RayHit hit in hits)
            if (hit.Collider == ground) return hit.Point;
        Log.Info($"RayCast for Machine: {machine.machineID} didn't hit a thing, using old position");
        return place;
    }

    /// <summary>
    /// The flag is turned round for the machines: false puts them into map mode, true takes them
    /// out of it.
    /// </summary>
    private static void SetActiveMachinesActive(bool value)
    {
        foreach (KrMachine.MachineData machine in Machines)
            if (machine.machineInstance is { } real && real) real.SetMapModeActive(!value);
    }
}
