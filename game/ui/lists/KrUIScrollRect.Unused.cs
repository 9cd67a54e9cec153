using System.Collections;

namespace Kr.UI;

// What the delivered game never uses.
public partial class KrUIScrollRect
{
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
}
