namespace Kr.MachineSystem;

/// <summary>A deck that carries other machines.</summary>
public partial class KrMachineTransportArea : KrMachineComponent
{
    /// <summary>Machines that stand on the deck, and those that are fixed there.</summary>
    public readonly List<KrMachine> triggeredMachines = [], fixatedMachines = [];

    public bool InUse => triggeredMachines.Count + fixatedMachines.Count > 0;

    public bool ContainsTriggeredMachine(KrMachine standing) => triggeredMachines.Contains(standing);

    public bool ContainsFixatedMachine(KrMachine standing) => fixatedMachines.Contains(standing);

    public void AddTriggeredMachine(KrMachine standing)
    {
        if (triggeredMachines.AddIfNotContained(standing)) standing.OtherTransportArea = this;
    }

    public void RemoveTriggeredMachine(KrMachine standing)
    {
        if (triggeredMachines.Remove(standing)) standing.OtherTransportArea = null;
    }

    /// <summary>Lets a machine go that was fixed on the deck.</summary>
    public void Disconnect(KrMachine transported)
    {
        fixatedMachines.Remove(transported);
        transported.DeactivateTransportMode();
        KrEvents.TransportMachine.Fire(this, new KrMachineTransportArgs(false, machine, transported));
    }
}
