namespace Kr;

/// <summary>Watches the player's hands for one kind of movement.</summary>
public abstract class KrGesture
{
    /// <summary>Called once per frame.</summary>
    public abstract void Look(KrHands hands);
}
