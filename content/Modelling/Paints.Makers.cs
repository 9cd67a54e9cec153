/*
 * Adds finishes for machine makers to Paints; each gives only its colour, so the surface Paint and
 * a glow of 0 come from the defaults of Finish.
 */
namespace Kr.Content.Modelling;

// The colours of makers whose machines came later.
public static partial class Paints
{
    public static readonly Finish
        DunmarMoss = new(0x6E8B2F), DunmarCharcoal = new(0x33373A),
        FerrodViolet = new(0x54408C), ColvaneSand = new(0xC9B27C), ColvaneBrown = new(0x4A3626),
        TorrickPlum = new(0x5E2A45), PelgarTurquoise = new(0x2A8C8C), PelgarGrey = new(0x3F4448),
        TrevaBlue = new(0x4C93BF), TrevaNavy = new(0x1F2F4A), KobbinRaspberry = new(0xB8324F), KobbinCream = new(0xDAD3BD);
}
