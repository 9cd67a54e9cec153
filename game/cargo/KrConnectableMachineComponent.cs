namespace Kr.MachineSystem;

/// <summary>A tool that couplers can take: a bucket, a hook block, a fork. While nobody has it, it stands in the world.</summary>
public sealed class KrConnectableMachineComponent : KrBehaviour
{
    /// <summary>Moved and carried as a whole.</summary>
    public Transform rootTransform = null!;

    /// <summary>Two points of the linkage that turns the tool.</summary>
    [Unused] public Transform? rotateWithA;
    [Unused] public Transform? rotateWithB;

    /// <summary>What the machine's cylinder pushes.</summary>
    [Unused] public Transform? hydraulicTarget;

    /// <summary>Shown while the tool is free.</summary>
    public SceneObject? connectionPointVisualizer;

    public List<string> availableConnectors = [];
    public List<KrMachine.MachineID> availableMachines = [];

    /// <summary>One for each of <see cref="availableConnectors"/>.</summary>
    public List<KrConnectableMachineComponentData> data = [];

    /// <summary>They become parts of the machine.</summary>
    public List<KrMachineComponent> childMachineComponents = [];

    /// <summary>A tool with a weight and without a body falls and can be pushed while nobody has it.</summary>
    public float tonnes;

    /// <summary>What passes into the ground while the tool digs.</summary>
    private readonly List<SceneObject> edges = [];

    private Body? looseBody;

    public void OnConnect() => ShowMark(false);

    public void OnDisconnect() => ShowMark(true);

    /// <summary>Gives the tool a body, for no machine carries it now, and lets it lie on the ground.</summary>
    public void StandFree()
    {
        if (tonnes <= 0 || looseBody) return;
        foreach (Collider edge in rootTransform.Object.GetAllInChildren<Collider>(includeInactive: true))
            if (edge.Object.Layer == (int)KrLayer.GroundManipulator) edges.AddIfNotContained(edge.Object);
        foreach (SceneObject edge in edges) edge.Layer = (int)KrLayer.M_Comp;
        looseBody = rootTransform.Object.Add<Body>(body => body.Mass = tonnes);
    }

    /// <summary>The tool becomes part of what will carry it.</summary>
    public void GiveUpBody()
    {
        if (looseBody) looseBody.Destroy();
        looseBody = null;
        foreach (SceneObject edge in edges) edge.Layer = (int)KrLayer.GroundManipulator;
        edges.Clear();
    }

    /// <summary>An arm that has just let go of the tool still touches it.</summary>
    public void LetPass(Body arm)
    {
        if (looseBody) Physics.Ignore(looseBody, arm);
    }

    private void ShowMark(bool isShown)
    {
        if (connectionPointVisualizer) connectionPointVisualizer.SetActive(isShown);
    }

    public bool isConnectable(string connectorID) => availableConnectors.Contains(connectorID);

    public KrConnectableMachineComponentData GetData(string connectorID) => data[availableConnectors.IndexOf(connectorID)];
}
