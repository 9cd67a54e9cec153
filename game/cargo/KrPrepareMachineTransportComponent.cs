using Kr.Persistence;

namespace Kr.MachineSystem;

/// <summary>Folds a machine's parts so that it can travel on a low loader, and unfolds them.</summary>
public partial class KrPrepareMachineTransportComponent : KrMachineComponent
{
    public enum Direction { Positive = 0, Negative = 1 }

    public readonly record struct MovemenComponentDirection(KrMovementComponent component, Direction direction);

    public List<MovemenComponentDirection> movComps = [];

    /// <summary>Renderers that are seen only while the machine can work.</summary>
    public MeshRenderer[] toggleMeshRenderer = [];

    /// <summary>Colliders that are solid unless the machine rides on a deck.</summary>
    public Collider[] toggleColliderMachineTransport = [];

    /// <summary>Whether the next call folds the machine; else it unfolds it.</summary>
    public bool Retract { get; private set; } = true;

    public void PrepareTransport()
    {
        foreach ((KrMovementComponent part, Direction direction) in movComps)
            part.MoveToState(Retract == (direction == Direction.Positive) ? 1 : 0);
        ToggleVisuals(!Retract);
        Retract = !Retract;
    }

    public void ToggleVisuals(bool value)
    {
        foreach (MeshRenderer renderer in toggleMeshRenderer) renderer.Enabled = value;
    }

    public override void ResetComponent(ResetObjectType setType)
    {
        Retract = true;
        ToggleVisuals(true);
    }

    public override void SetToTransportPosition()
    {
        Retract = false;
        ToggleVisuals(false);
    }

    public override void OnTransportModeChanged(bool enable)
    {
        foreach (Collider collider in toggleColliderMachineTransport) collider.Enabled = !enable;
    }

    public override void OnStore()
    {
        componentData = new KrPrepareMachineTransportComponentPerstistence { isRetracted = !Retract };
        base.OnStore();
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrPrepareMachineTransportComponentPerstistence record) return;
        Retract = !record.isRetracted;
        ToggleVisuals(Retract);
    }
}
