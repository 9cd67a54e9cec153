namespace Kr.MachineSystem;

/// <summary>A tool that couplers can take: a bucket, a hook block, a fork. While nobody has it, it stands in the world.</summary>
public sealed class KrConnectableMachineComponent : KrBehaviour
{
    /// <summary>Moved and carried as a whole.</summary>
    public Transform rootTransform = null!;

    /// <summary>Two points of the linkage that turns the tool.</summary>
    public Transform? rotateWithA;
    public Transform? rotateWithB;

    /// <summary>What the machine's cylinder pushes.</summary>
    public Transform? hydraulicTarget;

    /// <summary>Shown while the tool is free.</summary>
    public SceneObject? connectionPointVisualizer;

    public List<string> availableConnectors = [];
    public List<KrMachine.MachineID> availableMachines = [];

    /// <summary>One for each of <see cref="availableConnectors"/>.</summary>
    public List<KrConnectableMachineComponentData> data = [];

    /// <summary>They become parts of the machine.</summary>
    public List<KrMachineComponent> childMachineComponents = [];

    public void OnConnect() => ShowMark(false);

    public void OnDisconnect() => ShowMark(true);

    private void ShowMark(bool isShown)
    {
        if (connectionPointVisualizer) connectionPointVisualizer.SetActive(isShown);
    }

    public bool isConnectable(string connectorID) => availableConnectors.Contains(connectorID);

    public KrConnectableMachineComponentData GetData(string connectorID) => data[availableConnectors.IndexOf(connectorID)];
}
