namespace Kr.UI;

/// <summary>A small button on a card. Up leads back to the whole card.</summary>
public sealed class KrUICardPart : KrUIButton
{
    public KrUICardButton? Card { get; set; }

    public override Selectable? FindUp() => Card && Card.IsInteractable ? Card : base.FindUp();
}
