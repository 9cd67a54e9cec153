using System.Collections;

namespace Kr.UI;

/// <summary>Moves content that is too wide for its frame slowly to its end and back.</summary>
public sealed class KrUIAutoScrollContent : KrBehaviour
{
    /// <summary>Min moves towards the far end, Max back to the start.</summary>
    public enum ScrollState { Off = 0, Min = 1, Max = 2 }

    /// <summary>Units per second.</summary>
    private const float Speed = 60;

    /// <summary>The frame, and what moves in it.</summary>
    [Unused] public UiRect rTransRoot = null!, rTransContent = null!;

    /// <summary>Tells how wide the content wants to be.</summary>
    [Unused] public ILayoutElement layoutGroup = null!;

    /// <summary>Seconds of rest at each end.</summary>
    public float directionChangeDelay = 2;

    private float farEnd, place, rest;

    private static readonly List<Text> changed = [];
    private static readonly List<KrUIAutoScrollContent> below = [];

    /// <summary>The text that moves; null where a rectangle moves.</summary>
    private Text? line;

    public ScrollState CurrentState { get; private set; }

    /// <summary>The content has changed. A new text gets its width only with the next frame.</summary>
    public void RefreshLayout(bool instant)
    {
        if (instant) CalculateLayout();
        else if (line) Await(line);
        else if (KrUIManager.Instance) KrUIManager.Instance.StartRoutine(CalculateLater());
    }

    private IEnumerator CalculateLater()
    {
        yield return null;
        if (this) CalculateLayout();
    }

    public void CalculateLayout()
    {
        farEnd = line ? -line.Excess : rTransRoot.Size.X - layoutGroup.PreferredWidth;
        SetActive(farEnd < 0);
    }

    public void SetActive(bool active)
    {
        if (CurrentState != ScrollState.Off) MoveTo(0);
        rest = 0;
        if (active == (CurrentState != ScrollState.Off)) return;
        CurrentState = active ? ScrollState.Min : ScrollState.Off;
        if (active) RegisterForUpdate(KrUIManager.Instance);
        else UnregisterFromUpdate();
    }

    public override void OnUpdate()
    {
        if (rest < directionChangeDelay)
        {
            rest += Clock.UnscaledDelta;
            return;
        }
        float step = Speed * Clock.UnscaledDelta;
        MoveTo(CurrentState == ScrollState.Min ? MathF.Max(place - step, farEnd) : MathF.Min(place + step, 0));
        if (place > farEnd && place < 0) return;
        CurrentState = place <= farEnd ? ScrollState.Max : ScrollState.Min;
        rest = 0;
    }

    private void MoveTo(float x)
    {
        place = x;
        if (line) line.Shift = -x;
        else rTransContent.AnchoredPosition = new(x, rTransContent.AnchoredPosition.Y);
    }

    protected override void OnDisable() => SetActive(false);

    // Lines of text that have no room, even in their smallest type, scroll by themselves.

    internal static void ServeAllTexts() => Text.LengthChanged = Await;

    private static void Await(Text text) => changed.AddIfNotContained(text);

    /// <summary>Once in each frame.</summary>
    internal static void LookAtChangedTexts()
    {
        for (int i = 0; i < changed.Count; i++)
        {
            Text text = changed[i];
            if (!text || !text.IsActiveAndEnabled) continue;
            KrUIAutoScrollContent? scroll = text.Get<KrUIAutoScrollContent>();
            if (!scroll && text.Excess > 0) scroll = Serve(text);
            if (scroll) scroll.CalculateLayout();
        }
        changed.Clear();
    }

    private static KrUIAutoScrollContent Serve(Text text)
    {
        KrUIAutoScrollContent made = text.Object.Add<KrUIAutoScrollContent>(scroll => scroll.line = text);
        if (text is KrUIText known)
        {
            known.autoScroll = made;
            known.SetupAutoScroll();
        }
        return made;
    }

    /// <summary>Texts rest while the list that holds them moves.</summary>
    internal static void PauseBelow(SceneObject card, bool paused)
    {
        below.Clear();
        card.GetAllInChildren(below);
        foreach (KrUIAutoScrollContent text in below)
        {
            if (paused) text.SetActive(false);
            else text.CalculateLayout();
        }
    }

    /// <summary>A text that was out of sight may have been changed meanwhile.</summary>
    protected override void OnEnable() { if (line) Await(line); }
}
