namespace Kr.UI;

/// <summary>
/// The button that is a whole card. Left and right lead to the cards beside it, down to what stands on the card itself: nobody has to walk
/// through all buttons of a card to reach the next.
/// </summary>
public sealed class KrUICardButton : KrUIButton
{
    private static readonly List<Selectable> parts = [];

    /// <summary>The card of the row to which whoever comes from elsewhere is led. Without it that is the nearest one.</summary>
    public Func<Selectable?>? FindEntrance { get; set; }

    protected override Selectable Receive(Selectable from)
    {
        bool isInRow = Transform.Parent is { } row && from.Transform.IsChildOf(row);
        return !isInRow && FindEntrance?.Invoke() is { } entrance && entrance ? entrance : this;
    }

    public override Selectable? FindLeft() => FindCard(-1) is { } card && card ? card : SkipParts(base.FindLeft());

    public override Selectable? FindRight() => FindCard(1) is { } card && card ? card : SkipParts(base.FindRight());

    public override Selectable? FindDown() => FindPart() is { } part && part ? part : base.FindDown();

    /// <summary>What stands on the card is reached by going down.</summary>
    private Selectable? SkipParts(Selectable? found) => found && found.UiRect.IsChildOf(UiRect) ? null : found;

    private KrUICardButton? FindCard(int direction)
    {
        KrUICardButton? nearest = null;
        float least = float.MaxValue;
        Transform? row = Transform.Parent;
        for (int i = 0; i < (row is null ? 0 : row.ChildCount); i++)
        {
            KrUICardButton? other = row!.GetChild(i).Object.Get<KrUICardButton>();
            if (!other || other == this || !other.IsActiveAndEnabled || !other.IsInteractable) continue;
            float way = (other.UiRect.OnScreen.Center.X - UiRect.OnScreen.Center.X) * direction;
            if (way <= 1 || way >= least) continue;
            nearest = other;
            least = way;
        }
        return nearest;
    }

    private Selectable? FindPart()
    {
        parts.Clear();
        Object.GetAllInChildren(parts);
        Selectable? first = null;
        foreach (Selectable part in parts)
        {
            if (part == this || !part.IsReachedByKeys || !part.IsActiveAndEnabled) continue;
            if (!first || IsBefore(part, first)) first = part;
        }
        return first;
    }

    private static bool IsBefore(Selectable part, Selectable other)
    {
        Vector2 a = part.UiRect.OnScreen.Center;
        Vector2 b = other.UiRect.OnScreen.Center;
        return MathF.Abs(a.Y - b.Y) > 1 ? a.Y > b.Y : a.X < b.X;
    }
}
