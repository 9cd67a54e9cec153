using System.Numerics;

namespace Kr.Engine;

public partial class Selectable
{
    public Navigation Navigation { get; set; } = Navigation.Automatic;

    public virtual Selectable? FindUp() => Neighbour(Navigation.Up, NavigationMode.Vertical, Vector2.UnitY);

    public virtual Selectable? FindDown() => Neighbour(Navigation.Down, NavigationMode.Vertical, -Vector2.UnitY);

    public virtual Selectable? FindLeft() => Neighbour(Navigation.Left, NavigationMode.Horizontal, -Vector2.UnitX);

    public virtual Selectable? FindRight() => Neighbour(Navigation.Right, NavigationMode.Horizontal, Vector2.UnitX);

    private Selectable? Neighbour(Selectable? chosen, NavigationMode along, Vector2 direction) => Navigation.Mode switch
    {
        NavigationMode.Explicit => chosen,
        NavigationMode.Automatic => Find(direction),
        var mode when mode == along => Find(direction),
        _ => null,
    };

    /// <summary>The nearest control in a direction: one that lies straight ahead is preferred to a nearer one off to the side.</summary>
    public Selectable? Find(Vector2 direction)
    {
        Rect own = UiRect.OnScreen;
        Vector2 start = own.Center + direction * own.Size / 2;
        Selectable? best = null;
        float bestScore = 0;
        foreach (Selectable other in all)
        {
            if (other == this || !other.IsInteractable || other.Navigation.Mode == NavigationMode.None) continue;
            Vector2 way = other.UiRect.OnScreen.Center - start;
            float ahead = Vector2.Dot(way, direction);
            if (ahead <= 0) continue;
            float score = ahead / way.LengthSquared();
            if (score > bestScore) (best, bestScore) = (other, score);
        }
        return best;
    }

    public virtual void OnMove(MoveEvent e)
    {
        Selectable? next = e.Direction switch
        {
            MoveDirection.Left => FindLeft(),
            MoveDirection.Right => FindRight(),
            MoveDirection.Up => FindUp(),
            MoveDirection.Down => FindDown(),
            _ => null,
        };
        if (next == null || !next.IsActiveAndEnabled) return;
        EventSystem.Current?.Select(next.Object, e);
        e.Use();
    }
}
