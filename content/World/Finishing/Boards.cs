using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>Signs that tell what a place has become. They are read by whoever looks towards -z.</summary>
internal static class Boards
{
    /// <summary>Painted by hand on a board between two posts.</summary>
    public static void OnPosts(Form f, Finish board, double width, params string[] lines)
    {
        const double Line = 0.42, Foot = 0.95;
        double top = Foot + 0.16 + lines.Length * Line, half = width / 2;
        foreach (double x in new[] { -half + 0.12, half - 0.12 })
            f.Use(Larch.Lighter(-26)).SolidBlock((x - 0.06, -0.3, -0.14), (x + 0.06, top + 0.12, -0.02));
        f.Use(board).Box((-half, Foot, -0.02), (half, top, 0.04), 0.015);
        f.Use(FrameWhite);
        for (int i = 0; i < lines.Length; i++) f.Words(lines[i], (0, top - 0.08 - Line * (i + 0.5), 0.05), i == 0 ? 0.27 : 0.2,
            width - 0.3);
        f.Use(Larch.Lighter(-26)).Front(-half - 0.15, half + 0.15, 0, (-0.28, top + 0.05), (0.18, top + 0.05), (-0.05, top + 0.22));
    }

    /// <summary>Letters on a wall, and two lamps that make them readable at night.</summary>
    public static void OnWall(Form f, Finish board, Finish letters, string words, double width, double height = 0.8)
    {
        f.Use(board).Box((-width / 2, 0, 0), (width / 2, height, 0.06), 0.015).Use(letters)
            .Words(words, (0, height / 2, 0.075), height * 0.56, width - 0.4);
        f.Use(letters).Sheet(0.06 - width / 2, 0.05, width / 2 - 0.06, 0.075, 0.065)
            .Sheet(0.06 - width / 2, height - 0.075, width / 2 - 0.06, height - 0.05, 0.065);
        foreach (double x in new[] { -width * 0.3, width * 0.3 }) f.At((x, height + 0.02, 0), () => Lights.OnWall(f));
    }

    /// <summary>What is on today, in chalk.</summary>
    public static void Chalked(Form f, params string[] lines) => f.At((0, 0, 0), () =>
    {
        f.Stands("Board", (-0.36, 0.05, -0.4), (0.36, 1.1, 0));
        f.Use(Larch).Box((-0.36, 0.04, -0.03), (0.36, 1.12, 0.02), 0.01).Use(Charcoal.On(Engine.SurfaceKind.Plastic))
            .Sheet(-0.31, 0.12, 0.31, 1.07, 0.022);
        f.Use(FrameWhite);
        for (int i = 0; i < lines.Length; i++) f.Words(lines[i], (0, 0.93 - i * 0.2, 0.026), 0.14, 0.54);
        f.Use(Larch).Beam((0, 1, -0.03), (0, 0.04, -0.5), 0.05);
    }, roll: -8);
}
