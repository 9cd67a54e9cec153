namespace Kr.UI;

// Lines of text that have no room, even in their smallest type, scroll by themselves.
public sealed partial class KrUIAutoScrollContent
{
    private static readonly List<Text> changed = [];
    private static readonly List<KrUIAutoScrollContent> below = [];

    /// <summary>The text that moves; null where a rectangle moves.</summary>
    private Text? line;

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
