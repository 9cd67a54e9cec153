namespace Kr.UI;

/// <summary>The round map in the corner.</summary>
public partial class KrUIMinimap : KrBehaviour
{
    public enum State { Off = 0, On = 1 }

    /// <summary>The player's choice.</summary>
    public State MinimapState { get; private set; } = State.On;

    public void ToggleMinimap() => MinimapState = MinimapState == State.On ? State.Off : State.On;

    public KrLocation? TargetLocation { get; private set; }

    public bool IsTargetLocationSet => TargetLocation is not null;

    public void ActivateNavigation(Vector3 position) => TargetLocation = null;

    public void ActivateNavigation(KrLocation location) => TargetLocation = location;

    public void DeactivateNavigation() => TargetLocation = null;

    public void DeactivateNavigation(KrLocation location) { if (TargetLocation == location) DeactivateNavigation(); }
}
