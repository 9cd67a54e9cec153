/*
 * Finds the control that the selection goes to when a move points up, down, left or right. OnMove
 * asks one of four Find methods, Neighbour picks by navigation mode between the chosen control, a
 * search and nothing, and Find scores the controls in the shared list that OnEnable and OnDisable
 * maintain. The result goes to the current EventSystem.
 */
using System.Numerics;

namespace Kr.Engine;

public partial class Selectable
{
    public Navigation Navigation { get; set; } = Navigation.Automatic;

    public virtual Selectable? FindUp() => Neighbour(Navigation.Up, NavigationMode.Vertical, Vector2.UnitY);

    public virtual Selectable? FindDown() => Neighbour(Navigation.Down, NavigationMode.Vertical, -Vector2.UnitY);

    public virtual Selectable? FindLeft() => Neighbour(Navigation.Left, NavigationMode.Horizontal, -Vector2.UnitX);

    public virtual Selectable? FindRight() => Neighbour(Navigation.Right, NavigationMode.Horizontal, Vector2.UnitX);

    /// <summary>
    /// An explicit choice is returned as it stands, even null, with no search in its place; a
    /// one-axis mode searches only along its own axis.
    /// </summary>
    private Selectable? Neighbour(Selectable? chosen, NavigationMode along, Vector2 direction) => Navigation.Mode switch
    {
        NavigationMode.Explicit => chosen,
        NavigationMode.Automatic => Find(direction),
        var mode when mode == along => Find(direction),
        _ => null,
    };

    /// <summary>
    /// The nearest control in a direction. One straight ahead is preferred to a nearer one off to the side; to the left and right, the rest
    /// of the row comes before everything else.
    /// </summary>
    public Selectable? Find(Vector2 direction)
    {
        var own = new Span(UiRect.OnScreen, direction);
        Selectable? best = null;
        float least = float.MaxValue;
        EventSystem? system = EventSystem.Current;
        foreach (Selectable other in all)
        {
            if (other == this || other.Navigation.Mode == NavigationMode.None || !other.IsInteractable) continue;
            if (system && !system.IsInScope(other)) continue;
            var way = new Span(other.UiRect.OnScreen, direction);
            // To count as ahead, its middle must lie beyond this one's, and its near edge at most
            // one unit before that middle.
            if (way.Middle <= own.Middle || way.Near < own.Middle - 1 || !IsInSight(other)) continue;
            float aside = MathF.Max(0, MathF.Max(way.Low - own.High, own.Low - way.High));
            // The gap to the side weighs three times the gap ahead: 10 ahead and 40 aside costs at
            // least 130, so a centred control 100 ahead wins.
            float cost = MathF.Max(0, way.Near - own.Far) + 3 * aside + 0.05f * MathF.Abs(way.Low + way.High - own.Low - own.High);
            if (direction.X != 0 && aside > 0) cost += Display.Width;
            if (cost < least)
            {
                best = other;
                least = cost;
            }
        }
        return best;
    }

    /// <summary>A rectangle as seen on the way: its near and far edge, and its reach to both sides.</summary>
    private readonly struct Span(Rect rect, Vector2 direction)
    {
        private readonly bool isAcross = direction.X != 0;

        /// <summary>
        /// Signs turn for left and down, so larger means farther on: X from 10 to 30 seen leftwards
        /// has Near -30 and Far -10.
        /// </summary>
        public float Near => direction.X + direction.Y > 0 ? isAcross ? rect.X : rect.Y : isAcross ? -rect.XMax : -rect.YMax;

        public float Far => direction.X + direction.Y > 0 ? isAcross ? rect.XMax : rect.YMax : isAcross ? -rect.X : -rect.Y;

        public float Middle => (Near + Far) / 2;

        public float Low => isAcross ? rect.Y : rect.X;

        public float High => isAcross ? rect.YMax : rect.XMax;
    }

    /// <summary>Rows that are scrolled out of sight are only reached from their own list.</summary>
    private bool IsInSight(Selectable other)
    {
        for (UiRect? rect = other.UiRect.ParentRect; rect is not null; rect = rect.ParentRect)
            if (rect.Mask && !UiRect.IsChildOf(rect) && !rect.Contains(other.UiRect.OnScreen.Center)) return false;
        return true;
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
        // With nowhere to go the event stays unused. An explicit neighbour may be disabled, so it
        // is checked here.
        if (next == null || !next.IsActiveAndEnabled) return;
        if (EventSystem.Current) EventSystem.Current.Select(next.Object, e);
        e.Use();
    }
}
