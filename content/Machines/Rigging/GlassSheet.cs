namespace Kr.Content.Machines;

/// <summary>The glass rolled out flat: metres from its left edge, and along it from its lower one.</summary>
internal sealed class GlassSheet
{
    /// <summary>Metres from the wiper's hub to its tip, and from the hub to the height of the driver's eyes.</summary>
    private const float Reach = 1.02f, HubBelowEyes = 0.72f;

    private readonly Mark[] profile;
    private readonly float[] along;
    private readonly float hub;

    public GlassSheet(Mark[] lines, float eyes)
    {
        profile = lines;
        along = new float[lines.Length];
        for (int i = 1; i < lines.Length; i++) along[i] = along[i - 1] + Vector3.Distance(lines[i - 1].Middle, lines[i].Middle);
        Width = lines[0].Size.X;
        hub = Array.FindLastIndex(lines, line => line.Middle.Y <= eyes) is var below and >= 0
            ? along[below] + eyes - lines[below].Middle.Y - HubBelowEyes : 0;
    }

    public float Width { get; }

    public float Height => along[^1];

    /// <summary>0 where wipers go, and 1 a little beyond. Below their hubs it counts as clean.</summary>
    public float Unswept(float x, float y)
    {
        float aside = x - Width / 2, tip = new Vector2(aside * MathF.Min(1, 1.5f / Width), y - hub).Length();
        return y < hub ? 0 : Math.Clamp((tip - Reach) / 0.03f, 0, 1);
    }

    public Vector3 At(float x, float y, float proud)
    {
        int next = Math.Clamp(Array.FindIndex(along, end => end >= y), 1, along.Length - 1);
        Vector3 from = profile[next - 1].Middle, to = profile[next].Middle;
        Vector3 middle = Vector3.Lerp(from, to, (y - along[next - 1]) / (along[next] - along[next - 1]));
        return middle + new Vector3(x - Width / 2, 0, -proud);
    }
}
