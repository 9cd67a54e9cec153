namespace Kr.UI;

/// <summary>A small button on a card. Up leads back to the whole card.</summary>
public sealed class KrUICardPart : KrUIButton
{
    public KrUICardButton? Card { get; set; }

    /// <summary>Beyond the last card nothing follows: what stands above the row isn't reached by going on.</summary>
    public override Selectable? FindRight() =>
        base.FindRight() is { } next && next && Card && Card.Transform.Parent is { } row && next.Transform.IsChildOf(row) ? next : null;

    public override Selectable? FindUp() => Card && Card.IsInteractable ? Card : base.FindUp();
}
