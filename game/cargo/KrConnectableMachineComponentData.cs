namespace Kr.MachineSystem;

/// <summary>How a tool fits a coupler.</summary>
public struct KrConnectableMachineComponentData()
{
    public KrMachine.MachineID machineID;
    public string connectorID = "";

    /// <summary>The rest pose that the tool's parts have on the machine.</summary>
    [Unused] public Vector3 savedCurrentPositionOffset;
    public Quaternion savedCurrentRotationOffset = Quaternion.Identity;

    /// <summary>The tool's pose on the coupler.</summary>
    public Vector3 localPosition;
    public Quaternion localRotation = Quaternion.Identity;
}
