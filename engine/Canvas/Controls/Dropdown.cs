using System.Numerics;

namespace Kr.Engine;

/// <summary>One choice of several, shown as a list when it is opened.</summary>
public sealed class Dropdown : Selectable, IPointerClickHook, ISubmitHook
{
    private int value;
    private SceneObject? list;

    public IReadOnlyList<string> Options
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    } = [];

    /// <summary>Index of the option chosen. Setting another one tells the listeners.</summary>
    public int Value
    {
        get => value;
        set
        {
            if (this.value == value) return;
            SetQuietly(value);
            Changed.Invoke(this.value);
        }
    }

    /// <summary>Shows the option chosen.</summary>
    public Text? Label
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>Makes the plate of the opened list and gives the object that takes the options, which has a layout of its own.</summary>
    public Func<SceneObject, SceneObject>? MakeList { get; set; }

    /// <summary>Makes the button of one option on the list.</summary>
    public Func<SceneObject, string, Button>? MakeOption { get; set; }

    public Signal<int> Changed { get; set; } = new();

    public bool IsOpen => list != null;

    public void SetQuietly(int value)
    {
        this.value = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
        ShowValue();
    }

    private void ShowValue() { if (Label != null) Label.Content = value < Options.Count ? Options[value] : ""; }

    public void Open()
    {
        Canvas? canvas = UiRect.RootCanvas;
        if (IsOpen || !IsActiveAndEnabled || !IsInteractable || MakeList is null || MakeOption is null || !canvas) return;
        // A sheet over the whole canvas takes the press that closes the list.
        list = canvas.Object.AddChild("Open list");
        list.UiRect.Stretch();
        list.Add<Image>(i => i.Color = Color.Clear);
        list.Add<Button>(b =>
        {
            b.Navigation = Navigation.None;
            b.Clicked.Add(Close);
        });
        SceneObject anchor = list.AddChild("Below");
        Rect place = UiRect.OnScreen;
        Vector2 corner = canvas.UiRect.FromScreen(place.Position) - canvas.UiRect.Local.Position;
        anchor.UiRect.Pin(Vector2.Zero, new(0, 1), corner, UiRect.Size);
        SceneObject holder = MakeList(anchor);
        var buttons = new Button[Options.Count];
        for (int i = 0; i < buttons.Length; i++) buttons[i] = MakeChoice(holder, i);
        for (int i = 0; i < buttons.Length; i++)
            buttons[i].Navigation = new(
                NavigationMode.Explicit) { Up = i > 0 ? buttons[i - 1] : null, Down = i < buttons.Length - 1 ? buttons[i + 1] : null };
        LayoutPass.Now(holder);
        KeepOnScreen(anchor, canvas);
        if (value < buttons.Length) buttons[value].Select();
    }

    private Button MakeChoice(SceneObject holder, int index)
    {
        Button choice = MakeOption!(holder, Options[index]);
        choice.Clicked.Add(() =>
        {
            Close();
            Value = index;
        });
        choice.Object.GetOrAdd<CancelRelay>().Cancelled.Add(Close);
        return choice;
    }

    /// <summary>A list that would end below the screen opens upwards.</summary>
    private void KeepOnScreen(SceneObject anchor, Canvas canvas)
    {
        float lowest = 0;
        foreach (SceneObject child in anchor.Children) lowest = MathF.Min(lowest, child.UiRect.OnScreen.Y);
        if (lowest < 0) anchor.UiRect.AnchoredPosition += new Vector2(0, -lowest / canvas.ScaleFactor);
    }

    public void Close()
    {
        if (list == null) return;
        list.Destroy();
        list = null;
        Select();
    }

    public void OnPointerClick(PointerEvent e) { if (e.Button == PointerButton.Left) Open(); }

    public void OnSubmit(UiEvent e)
    {
        e.Use();
        Open();
    }

    protected internal override void OnDisable()
    {
        if (list != null) list.Destroy();
        list = null;
        base.OnDisable();
    }
}
