using System.Collections.Concurrent;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Cargo;

/// <summary>The straps that hold a piece down on a truck.</summary>
internal static class FixingStraps
{
    private const double Width = 0.06;
    private const double Thick = 0.012;

    /// <summary>Metres from one strap to the next.</summary>
    private const double Step = 2;

    private static readonly ConcurrentDictionary<string, Mesh> made = [];

    public static Mesh Of(Good good) => made.GetOrAdd(good.Id, _ => Make(good));

    private static Mesh Make(Good good)
    {
        var form = new Form();
        int count = Math.Max(2, (int)(good.Length / Step));
        for (int i = 0; i < count; i++) AddStrap(form, good, ((i + 0.5) / count - 0.5) * good.Length * 0.9);
        return GameAxes.MeshOf($"{good.Id} straps", form);
    }

    /// <summary>Over the top and down both sides, with a ratchet on the right one.</summary>
    private static void AddStrap(Form f, Good good, double x)
    {
        double width = good.Width / 2 + 0.01;
        double top = good.Height + 0.01;
        f.Use(Strap).Block((x - Width / 2, top, -width - Thick), (x + Width / 2, top + Thick, width + Thick));
        f.BothSides(() => f.Block((x - Width / 2, 0, width), (x + Width / 2, top + Thick, width + Thick)));
        f.Use(Galvanised).Box((x - 0.05, 0.25, width), (x + 0.05, 0.42, width + 0.04), 0.008);
    }
}
