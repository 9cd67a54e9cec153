namespace Kr.Engine;

// The tab key goes from one control to the next.
public partial class Selectable
{
    /// <summary>Goes on along the row, and at its end to the next one.</summary>
    internal bool Tab(bool isBack)
    {
        Selectable? next = isBack ? FindLeft() : FindRight();
        if (!next) next = isBack ? FindUp() : FindDown();
        return GoTo(next);
    }

    /// <summary>In a text field the player can type at once.</summary>
    private protected static bool GoTo(Selectable? next)
    {
        if (!next) return false;
        next.Select();
        if (next is InputField field) field.Focus();
        return true;
    }
}
