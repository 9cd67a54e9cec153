/*
 * Registers the materials for mission marks under the paths by which they are looked up. Each is
 * given as a function that builds it, and Register has to run before a path is asked for.
 */
namespace Kr.Content.Missions;

/// <summary>The looks of paint on the ground, of posts, and of the ghosts of cargo where it is wanted.</summary>
internal static class MarkMaterials
{
    public static void Register()
    {
        Resources.Register("MarkingSpray", static () => Paint("Marking spray", Color.Hex(0xFF7A1A)));
        Resources.Register("WoodenPost", static () =>
        {
            var wood = new Material("Lit", "Wooden post");
            wood.Values.Set("_Color", Color.Hex(0xA9814F));
            return wood;
        });
        // The ghosts' alpha lies between 0.45 and 0.6, so what is behind them still shows through.
        Ghost("Normal", new(0.25f, 0.6f, 1, 0.45f));
        Ghost("Target", new(1, 0.75f, 0.15f, 0.5f));
        // The state becomes part of the path, here DeliverObjectsTriggerTriggerd, so its spelling
        // matters.
        Ghost("Triggerd", new(0.25f, 0.9f, 0.35f, 0.6f));
    }

    private static Material Paint(string name, Color color)
    {
        var paint = new Material("Paint", name) { Blend = Blend.Alpha };
        paint.Values.Set("_Color", color);
        return paint;
    }

    private static void Ghost(string state, Color color) => Resources.Register("DeliverObjectsTrigger" + state, () =>
    {
        var ghost = new Material("Highlight", state + " slot") { Blend = Blend.Alpha };
        ghost.Values.Set("_Color", color);
        return ghost;
    });
}
