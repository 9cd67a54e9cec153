namespace Kr.Engine;

/// <summary>One choice of several, shown as a list when it is opened.</summary>
public sealed class Dropdown : Selectable, IPointerClickHook, ISubmitHook, ICancelHook
{
    public IReadOnlyList<string> Options { get; set; } = [];

    /// <summary>Index of the option chosen. Setting another one tells the listeners.</summary>
    public int Value { get; set; }

    /// <summary>Shows the option chosen.</summary>
    public Text? Label { get; set; }

    /// <summary>Makes the opened list's plate, and a button with its text for one option.</summary>
    public Func<Dropdown, SceneObject>? MakeList { get; set; }

    public Func<SceneObject, string, Button>? MakeOption { get; set; }

    public Signal<int> Changed { get; set; } = new();

    public bool IsOpen => throw new NotImplementedException();

    public void SetQuietly(int value) => throw new NotImplementedException();

    public void Open() => throw new NotImplementedException();

    public void Close() => throw new NotImplementedException();

    public void OnPointerClick(PointerEvent e) => throw new NotImplementedException();

    public void OnSubmit(UiEvent e) => throw new NotImplementedException();

    public void OnCancel(UiEvent e) => throw new NotImplementedException();
}
