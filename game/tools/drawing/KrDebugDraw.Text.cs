namespace Kr.Debugging;

// Words in the world.
public static partial class KrDebugDraw
{
    /// <param name="fontSize">-1 for a size that can be read.</param>
    public static void Text(string text, Vector3 position, Color color, int fontSize = -1, bool isBold = false)
    {
        if (IsShown) KrDebugLabels.Show(text, position, color, fontSize, isBold);
    }
}
