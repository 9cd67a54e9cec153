namespace Kr.UI;

/// <summary>
/// A scroll view for lists that are built once: it brings any element into sight, and leaves drags across its own direction to the view
/// around it.
/// </summary>
public partial class KrUIScrollRect : ScrollView
{
    /// <summary>Upper limits for the sizes that the view takes on from its elements; 0 for none.</summary>
    [Unused] public float maxHeight, maxWidth;

    /// <summary>Seconds in which an element comes into sight.</summary>
    public float scrollDuration = 0.25f;
    [Unused] public KrUISnapScrollRect? snapComponent;
    [Unused] public ScrollView? parentScrollRect;

    private readonly List<UiRect> contentItems = [];
    private bool routeToParent, isInitialized;

    public void AddElement(UiRect rect, bool setParent)
    {
        if (setParent) rect.SetParent(Content, keepWorld: false);
        contentItems.Add(rect);
    }

    public void ClearContent(bool destroyElements)
    {
        if (destroyElements) for (int i = contentItems.Count - 1; i >= 0; i--) contentItems[i].Object.DestroyNow();
        contentItems.Clear();
    }

    /// <summary>By a distance in canvas units; upwards is positive. For gamepad sticks.</summary>
    public void Scroll(Vector2 distance) => NormalizedPosition = GetNormalizedTargetScrollPosition(distance);

    public Vector2 GetNormalizedTargetScrollPosition(Vector2 distance)
    {
        if (Content is null) return NormalizedPosition;
        float hidden = Vertical ? Content.Height - UiRect.Height : Content.Width - UiRect.Width;
        return hidden <= 0 ? NormalizedPosition : Vector2.Clamp(NormalizedPosition + distance / hidden, Vector2.Zero, Vector2.One);
    }

    public override void OnPotentialDrag(PointerEvent e)
    {
        if (parentScrollRect) parentScrollRect.OnPotentialDrag(e);
        base.OnPotentialDrag(e);
    }

    public override void OnBeginDrag(PointerEvent e)
    {
        Vector2 way = Vector2.Abs(e.Delta);
        routeToParent = parentScrollRect && (!Horizontal && way.X > way.Y || !Vertical && way.X < way.Y);
        if (routeToParent)
        {
            parentScrollRect!.OnBeginDrag(e);
            return;
        }
        base.OnBeginDrag(e);
        if (snapComponent) snapComponent.OnBeginDrag(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        if (routeToParent) parentScrollRect!.OnDrag(e);
        else base.OnDrag(e);
    }

    public override void OnEndDrag(PointerEvent e)
    {
        if (routeToParent)
        {
            routeToParent = false;
            parentScrollRect!.OnEndDrag(e);
            return;
        }
        base.OnEndDrag(e);
        if (snapComponent) snapComponent.OnEndDrag(e);
    }
}
