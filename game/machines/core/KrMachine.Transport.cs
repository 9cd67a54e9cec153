namespace Kr.MachineSystem;

// Riding on another machine's deck.
public abstract partial class KrMachine
{
    /// <summary>Straps that are shown while the machine is fixed on a deck.</summary>
    public SceneObject? transportFixationMeshGroup;

    private bool isInTransportMode;

    /// <summary>The machine's own deck.</summary>
    [AliveOrNull] public KrMachineTransportArea? OwnTransportArea { get => field.OrNull(); private set; }

    public bool HasTransportArea => OwnTransportArea;

    /// <summary>The deck of another machine that this one stands on.</summary>
    [AliveOrNull] public KrMachineTransportArea? OtherTransportArea { get => field.OrNull(); set; }

    public bool IsOnTransportArea => OtherTransportArea;

    /// <summary>The machine is loaded and fixed on a deck.</summary>
    public bool IsInTransportMode
    {
        get => isInTransportMode;
        set
        {
            isInTransportMode = value;
            if (transportFixationMeshGroup) transportFixationMeshGroup.SetActive(value);
        }
    }

    public void ActivateTransportMode(Transform parentTransform)
    {
        IsInTransportMode = true;
        Transform.SetParent(parentTransform);
        Park();
        SetTransportMode(true);
        SetMachineState(KrMachineState.Off);
        StopEngine();
        ActivateRigidbodies(enable: false, forceValues: true);
        data.CheckLocation = true;
    }

    public void DeactivateTransportMode()
    {
        SceneObject? parent = KrMachineManager.MachineParent;
        Transform.SetParent(parent ? parent.Transform : null);
        ActivateRigidbodies(enable: true, forceValues: true);
        if (isActivated)
        {
            ReturnToLastState();
            StartEngine();
        }
        SetTransportMode(false);
        IsInTransportMode = false;
        data.CheckLocation = false;
    }

    /// <summary>Tells all parts whether the machine rides on a deck.</summary>
    public void SetTransportMode(bool enable) => TellParts(part => part.OnTransportModeChanged(enable));
}
