namespace Kr.Content.Machines;

/// <summary>Couplers at the end of booms, and what makes a thing a tool that they take.</summary>
internal static class ToolCouplers
{
    /// <summary>
    /// Of all parts of tools, for nobody asks for one of them by its number: that is beyond those of the parts that machines save.
    /// </summary>
    internal const uint PartNumber = KrMachine.MAX_MACHINECOMPONENT_UID;

    /// <summary>Metres round the coupler within which it finds a tool.</summary>
    private static readonly Vector3 reach = new(1, 0.9f, 0.7f);

    /// <summary>Each machine's coupler has an id of its own, as its own bucket fits no other machine.</summary>
    private static string CouplerOf(KrMachine.MachineID machine) => $"{machine} coupler";

    /// <param name="coupler">The part that turns the tools.</param>
    /// <param name="fitted">The part on it with which the machine comes.</param>
    /// <param name="works">The machine's states in which tools are changed.</param>
    public static void AddCoupler(this Rigging rig, string coupler, string fitted, KrMachineState works = KrMachineState.Drive)
    {
        SceneObject bucket = rig[fitted];
        KrMachine.MachineID machine = rig.Machine;
        KrConnectableMachineComponent tool = MakeTool(bucket, bucket.Transform, [machine], Vector3.Zero, rig.Tonnes / 15);
        tool.connectionPointVisualizer!.SetActive(false);
        var point = new SceneObject("CouplerPoint", rig[coupler]) { Layer = (int)KrLayer.MachineTrigger };
        point.Add<BoxCollider>(static box =>
        {
            box.IsTrigger = true;
            box.Size = reach;
        });
        SceneObject mark = ToolMark.Add(point, tool: null);
        mark.SetActive(false);
        point.Add<KrMachineComponentConnector>(connector =>
        {
            connector.connectionPointVisualizer = mark;
            connector.machineState = works;
            connector.connectorID = CouplerOf(machine);
            connector.rootTransform = point.Transform;
            connector.connectableComponent = tool;
            connector.connected = true;
        });
    }

    /// <summary>Call it when the tool has all its parts.</summary>
    /// <param name="grip">Carries the colliders by which couplers find the tool.</param>
    /// <param name="root">What is moved as a whole.</param>
    /// <param name="place">The root's place on the coupler.</param>
    public static KrConnectableMachineComponent MakeTool(SceneObject grip, Transform root, KrMachine.MachineID[] machines, Vector3 place,
        float tonnes) => grip.Add<KrConnectableMachineComponent>(tool =>
        {
            tool.rootTransform = root;
            tool.connectionPointVisualizer = ToolMark.Add(root.Object, tool);
            tool.tonnes = tonnes;
            tool.childMachineComponents = root.Object.GetAllInChildren<KrMachineComponent>(includeInactive: true);
            foreach (KrMachine.MachineID machine in machines)
            {
                tool.availableMachines.Add(machine);
                tool.availableConnectors.Add(CouplerOf(machine));
                tool.data.Add(new() { machineID = machine, connectorID = CouplerOf(machine), localPosition = place });
            }
        });
}
