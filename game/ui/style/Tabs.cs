namespace Kr.UI;

/// <summary>
/// The names of a page's parts side by side. They are pressed, or walked through with <see cref="Step"/> from the gamepad's shoulders.
/// Keys that come from elsewhere arrive at the chosen one.
/// </summary>
public sealed class Tabs : UiComponent
{
    private const float FrameDistance = 10;

    private readonly List<(Text Label, SceneObject Line, TabButton Button)> tabs = [];

    private sealed class TabButton : Button
    {
        public Tabs Row { get; set; } = null!;

        protected override Selectable Receive(Selectable from) =>
            from is TabButton other && other.Row == Row ? this : Row.tabs[Row.Chosen].Button;

        /// <summary>The way up from any card leads to the tabs, although their names only fill the row's beginning.</summary>
        protected override Rect ReachTowards(Vector2 direction) =>
            direction.X == 0 ? Row.UiRect.OnScreen : base.ReachTowards(direction);
    }

    public int Chosen { get; private set; }

    /// <summary>Where keys and gamepad are when the page below is empty.</summary>
    public Selectable? ChosenButton => tabs.Count > 0 ? tabs[Chosen].Button : null;

    /// <summary>Raised with the index of the tab that the player has chosen.</summary>
    public Signal<int> Changed { get; } = new();

    public void SetNames(ReadOnlySpan<string> names, int chosen)
    {
        Transform.DestroyChildren(immediate: true);
        tabs.Clear();
        HorizontalLayout all = Object.AddChild<HorizontalLayout>("Row");
        all.UiRect.Stretch();
        all.Spacing = 24;
        all.Alignment = new(0, 0.5f);
        Kit.Key(all.Object, "LB", onYellow: false);
        HorizontalLayout row = all.Object.AddChild<HorizontalLayout>("Names");
        row.Spacing = 48;
        row.ExpandsHeight = true;
        row.Object.Add<LayoutElement>(e => e.FlexibleHeight = 1);
        for (int i = 0; i < names.Length; i++) Add(row.Object, names[i], i);
        Kit.Key(all.Object, "RB", onYellow: false);
        Chosen = Math.Clamp(chosen, 0, Math.Max(0, names.Length - 1));
        Show();
    }

    private void Add(SceneObject row, string name, int index)
    {
        Image tab = row.AddChild<Image>(name);
        tab.Color = Color.Clear;
        tab.Object.Add<HorizontalLayout>().ExpandsHeight = true;
        TabButton button = tab.Object.Add<TabButton>(b => b.Row = this);
        button.Clicked.Add(() => Choose(index));
        ControlLook.On(button, null, default, shrinks: false).FrameDistance = FrameDistance;
        Text label = tab.Object.AddChild<Text>("Label");
        Lettering.Body.ApplyTo(label);
        label.Content = name;
        label.Wraps = false;
        label.IsPointerTarget = false;
        Kit.Shrinks(label);
        tabs.Add((label, Underline(tab.Object), button));
    }

    /// <summary>The yellow line under a name that is chosen.</summary>
    public static SceneObject Underline(SceneObject name)
    {
        Image line = name.AddChild<Image>("Line");
        line.Color = Palette.Yellow;
        line.IsPointerTarget = false;
        line.Object.Add<LayoutElement>(e => e.IsIgnored = true);
        line.UiRect.AnchorMin = Vector2.Zero;
        line.UiRect.AnchorMax = new(1, 0);
        line.UiRect.Pivot = Vector2.Zero;
        line.UiRect.OffsetMin = Vector2.Zero;
        line.UiRect.OffsetMax = new(0, 5);
        return line.Object;
    }

    /// <summary>Back to the first, before the page is filled: nobody is told.</summary>
    public void BeginAnew() => Chosen = 0;

    /// <summary>Chooses a tab and tells the listeners. False when there is none, or when it was chosen already.</summary>
    public bool Choose(int index)
    {
        if (index == Chosen || index < 0 || index >= tabs.Count) return false;
        Chosen = index;
        Show();
        Changed.Invoke(index);
        return true;
    }

    /// <summary>Goes on to the next tab, 1, or the one before, -1. False at the end of the row.</summary>
    public bool Step(int by) => Choose(Chosen + by);

    private void Show()
    {
        for (int i = 0; i < tabs.Count; i++)
        {
            bool isChosen = i == Chosen;
            (isChosen ? Lettering.Strong : Lettering.Body).ApplyTo(tabs[i].Label);
            tabs[i].Label.Color = isChosen ? Palette.Text : Palette.SoftText;
            tabs[i].Line.SetActive(isChosen);
        }
    }
}
