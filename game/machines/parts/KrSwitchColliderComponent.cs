namespace Kr.MachineSystem;

/// <summary>Changes between two sets of colliders when a part passes a state.</summary>
public sealed class KrSwitchColliderComponent : KrMachineComponent
{
    /// <summary>All colliders on and below them make up the two sets.</summary>
    public SceneObject? state0Parent, state1Parent;

    public KrMovementComponent movementComponent = null!;

    /// <summary>Beyond this state the second set is solid.</summary>
    public float borderValue = 0.1f;

    private List<Collider> state0 = [], state1 = [];
    private int internalState;

    public KrSwitchColliderComponent() => componentOrder = 95;

    private int WantedState => movementComponent.state > borderValue ? 1 : 0;

    public override void InitComponent()
    {
        if (state0Parent) state0 = state0Parent.GetAllInChildren<Collider>(includeInactive: true);
        if (state1Parent) state1 = state1Parent.GetAllInChildren<Collider>(includeInactive: true);
        SetInitialState();
    }

    public override void LateUpdateComponent()
    {
        if (WantedState != internalState) SetColliderState(WantedState);
    }

    public override void ResetComponent(ResetObjectType setType) => SetInitialState();

    public override void OnRestore()
    {
        base.OnRestore();
        SetInitialState();
    }

    public void SetInitialState() => SetColliderState(WantedState);

    public void SetColliderState(int newState)
    {
        internalState = newState;
        foreach (Collider collider in state0) collider.Enabled = newState == 0;
        foreach (Collider collider in state1) collider.Enabled = newState == 1;
    }
}
