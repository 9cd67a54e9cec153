namespace Kr.Content.Machines;

/// <summary>Lettering that can be read from both sides.</summary>
internal static class SideLetters
{
    /// <param name="at">The middle of the word on the right side.</param>
    public static Form OnBothSides(this Form f, Point at, string text, double height) =>
        f.At(at, () => f.Letters(text, height, centred: true)).At((at.X, at.Y, -at.Z), () => f.Letters(text, height, centred: true),
            yaw: 180);
}
