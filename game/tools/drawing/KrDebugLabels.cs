/*
 * Shows texts at the screen places of world points, using a pool of labels on one canvas. Show
 * makes the canvas when it is first needed and passes the text to Write, which takes the next
 * label of the pool. OnUpdate hides the labels that weren't taken since its last run and starts
 * the count again.
 */
using Kr.UI;

namespace Kr.Debugging;

/// <summary>Words over places in the world. Those that nobody asks for again go after a frame.</summary>
internal sealed class KrDebugLabels : KrBehaviour
{
    private const int UsualSize = 22;
    private static readonly Vector2 room = new(600, 60);

    private static KrDebugLabels? instance;

    private readonly List<Text> labels = [];
    private int used;

    public static void Show(string text, Vector3 position, Color color, int fontSize, bool isBold)
    {
        if (!Camera.Main || !KrAdministration.Instance) return;
        Vector3 seen = Camera.Main.WorldToView(position);
        // A point behind the camera would otherwise get a label as well.
        if (seen.Z <= 0) return;
        if (!instance) instance = Create();
        instance!.Write(isBold ? $"<b>{text}</b>" : text, new(seen.X, seen.Y), color, fontSize > 0 ? fontSize : UsualSize);
    }

    /// <summary>Runs before the shapes of the next frame are asked for.</summary>
    public override void OnUpdate()
    {
        // With five labels and two used, numbers 2 to 4 are hidden but stay in the pool.
        for (int i = used; i < labels.Count; i++) labels[i].Object.SetActive(false);
        used = 0;
    }

    private static KrDebugLabels Create()
    {
        var made = KrUIRootElement.NewCanvas("Debug texts", KrUILayer.Hud).Add<KrDebugLabels>();
        made.RegisterForUpdate(KrAdministration.Instance);
        return made;
    }

    private void Write(string text, Vector2 place, Color color, int size)
    {
        // The pool grows only when all its labels are taken.
        if (used == labels.Count) labels.Add(Add());
        Text label = labels[used++];
        label.Content = text;
        label.Color = color;
        label.Size = size;
        label.Object.UiRect.Pin(place, new(0.5f, 0.5f), Vector2.Zero, room);
        label.Object.SetActive(true);
    }

    private Text Add() => UiRect.Create("Text", Object).Add<Text>(static label =>
    {
        label.Align = TextAlign.Center;
        label.Place = TextPlace.Middle;
        // Needed for the bold marks that Show puts around a text.
        label.IsRich = true;
    });
}
