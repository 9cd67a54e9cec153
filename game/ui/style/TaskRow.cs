/*
 * Lays out a task's row once and recolours it whenever its state changes. Build cuts the mark's
 * box from the left and the amount from the right, leaves the rest to the text, and ends by
 * showing the open state. Show changes only what Build has made, so Build must come first.
 */
namespace Kr.UI;

public enum TaskState { Open, Current, Done, Failed }

/// <summary>One line of a list of tasks: a mark for its state, what is to be done, and how far it has come.</summary>
public sealed class TaskRow : UiComponent
{
    public const float Height = 64;

    private const float MarkSize = 40;

    private Image plate = null!;
    private Image mark = null!;
    private Text task = null!;
    private Text progress = null!;

    internal void Build(Kit kit, string text)
    {
        Area place = kit.Area;
        plate = kit.Plate(place, Color.Clear);
        plate.IsPointerTarget = false;
        // The plate is laid before this inset, so its colour reaches 20 units past the contents on
        // both sides.
        place = place.Inset(20, 0);
        Area box = place.CutLeft(MarkSize, 20);
        kit.Outline(box.Center(MarkSize, MarkSize), Palette.Edge, width: 3);
        mark = kit.Icon((Sprite?)null, box.MiddleX, box.MiddleY, 26, Palette.Text);
        progress = kit.Label(place.CutRight(180, 16), "", Lettering.Strong, Palette.Text, TextAlign.Right);
        task = kit.LabelOrLines(place, text, Lettering.Body, Palette.Text);
        Show(TaskState.Open);
    }

    /// <param name="amount">How far the task has come, such as "3/12".</param>
    public void Show(TaskState state, string amount = "")
    {
        (string? icon, Color color) = state switch
        {
            TaskState.Done => ("x50_Icons_check", Palette.Lime),
            TaskState.Failed => ("x50_Icons_Fail", Palette.BrightRed),
            TaskState.Current => ("x34_Icons_Arrow", Palette.Yellow),
            _ => (null, Color.Clear),
        };
        // An open task has neither sprite nor colour here, which leaves its outlined box empty.
        mark.Sprite = icon is null ? null : Icons.Find(icon);
        mark.Color = color;
        plate.Color = state == TaskState.Current ? Palette.Raised : Color.Clear;
        task.Color = state is TaskState.Done or TaskState.Failed ? Palette.SoftText : Palette.Text;
        // Leaving out the amount empties it, so "3/12" must be passed again with each new state.
        progress.Content = amount;
    }
}
