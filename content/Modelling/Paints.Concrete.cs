using Kr.Engine;

namespace Kr.Content.Modelling;

public static partial class Paints
{
    /// <summary>Still wet: dark, and it shines a little.</summary>
    public static readonly Finish FreshConcrete = new(0x5E5F5B, SurfaceKind.Plastic);
}
