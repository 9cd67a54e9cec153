using System.Collections;

namespace Kr.UI;

/// <summary>
/// A scroll view for lists that are built once: it brings any element into sight, and leaves drags across its own direction to the view
/// around it.
/// </summary>
public class KrUIScrollRect : ScrollView
{
    /// <summary>Upper limits for the sizes that the view takes on from its elements; 0 for none.</summary>
    [Unused] public float maxHeight, maxWidth;

    /// <summary>Seconds in which an element comes into sight.</summary>
    public float scrollDuration = 0.25f;
    [Unused] public KrUISnapScrollRect? snapComponent;
    [Unused] public ScrollView? parentScrollRect;

    private readonly List<UiRect> contentItems = [];
    private bool routeToParent, isInitialized;
    private Routine? scroll;

    [Unused] public IReadOnlyList<UiRect> Items => contentItems;

    /// <summary>Called once by the screen that owns the view.</summary>
    [Unused]
    public void Init()
    {
        if (isInitialized) return;
        isInitialized = true;
        if (snapComponent) snapComponent.Init();
    }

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

    [Unused] public void ScrollToTop(bool instant) => ScrollToEnd(new(0, 1), instant);

    [Unused] public void ScrollToBottom(bool instant) => ScrollToEnd(Vector2.Zero, instant);

    private void ScrollToEnd(Vector2 end, bool instant)
    {
        if (instant) NormalizedPosition = end;
        else KrUIManager.Instance.StartRoutine(ScrollLater(end));
    }

    /// <summary>A list that has just been filled gets its size only with the next frame.</summary>
    private IEnumerator ScrollLater(Vector2 end)
    {
        yield return null;
        if (this) NormalizedPosition = end;
    }

    /// <summary>By a distance in canvas units; upwards is positive. For gamepad sticks.</summary>
    public void Scroll(Vector2 distance) => NormalizedPosition = GetNormalizedTargetScrollPosition(distance);

    public Vector2 GetNormalizedTargetScrollPosition(Vector2 distance)
    {
        if (Content is null) return NormalizedPosition;
        float hidden = Vertical ? Content.Height - UiRect.Height : Content.Width - UiRect.Width;
        return hidden <= 0 ? NormalizedPosition : Vector2.Clamp(NormalizedPosition + distance / hidden, Vector2.Zero, Vector2.One);
    }

    /// <summary>Scrolls just so far that the whole element is in sight.</summary>
    [Unused]
    public void FocusRect(UiRect? rect, bool instant)
    {
        if (rect is null || Content is null) return;
        Vector2 before = Content.AnchoredPosition;
        Show(rect);
        Vector2 target = Content.AnchoredPosition;
        if (instant || target == before) return;
        Content.AnchoredPosition = before;
        scroll?.Stop();
        scroll = StartRoutine(DelayScroll(target));
    }

    private IEnumerator DelayScroll(Vector2 target)
    {
        Vector2 start = Content!.AnchoredPosition;
        for (float passed = 0; passed < scrollDuration; passed += Clock.UnscaledDelta)
        {
            Content.AnchoredPosition = Vector2.Lerp(start, target, Ease.Out(passed / scrollDuration));
            yield return null;
        }
        Content.AnchoredPosition = target;
    }

    /// <summary>Makes the view as high as its elements, up to its limit.</summary>
    [Unused]
    public void CalculateHeight() =>
        UiRect.Height = Content!.Height = LengthOfAll(contentItems.Count == 0 ? 0 : contentItems[0].Height, maxHeight);

    [Unused]
    public void CalculateWidth() =>
        UiRect.Width = Content!.Width = LengthOfAll(contentItems.Count == 0 ? 0 : contentItems[0].Width, maxWidth);

    private float LengthOfAll(float each, float most)
    {
        float gap = Content!.Object.Get<LinearLayout>() is { } layout ? layout.Spacing : 0;
        float all = contentItems.Count * (each + gap) - (contentItems.Count > 0 ? gap : 0);
        return most > 0 ? MathF.Min(all, most) : all;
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
