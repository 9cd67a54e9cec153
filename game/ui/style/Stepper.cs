namespace Kr.UI;

/// <summary>One of several values between two arrows. Keys to the left and right step through them.</summary>
public class Stepper : Selectable, ISteppedControl
{
    private IReadOnlyList<string> options = [];
    private int index;

    public Button Previous { get; internal set; } = null!;

    public Button Next { get; internal set; } = null!;

    public Text Label { get; internal set; } = null!;

    /// <summary>Raised with the new index when the player has changed the value.</summary>
    public Signal<int> Changed { get; } = new();

    public int Index
    {
        get => index;
        set
        {
            index = Math.Clamp(value, 0, Math.Max(0, options.Count - 1));
            Show();
        }
    }

    public void SetOptions(IReadOnlyList<string> options, int index)
    {
        this.options = options;
        Index = index;
    }

    public void Step(int by)
    {
        int before = index;
        Index = index + by;
        if (index != before) Changed.Invoke(index);
    }

    private void Show()
    {
        Label.Content = index < options.Count ? options[index] : "";
        Previous.Interactable = index > 0;
        Next.Interactable = index < options.Count - 1;
    }

    public override void OnMove(MoveEvent e)
    {
        if (e.Direction is MoveDirection.Left or MoveDirection.Right)
        {
            if (IsInteractable) Step(e.Direction == MoveDirection.Right ? 1 : -1);
            e.Use();
        }
        else base.OnMove(e);
    }
}
