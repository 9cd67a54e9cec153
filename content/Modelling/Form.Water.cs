namespace Kr.Content.Modelling;

/// <summary>Water that moves. Where it is mixed with air, the shader lets foam drift or fall.</summary>
public sealed partial class Form
{
    /// <summary>What all water becomes that is full of air.</summary>
    private static readonly Color32 foam = new(222, 229, 230, 255);

    /// <summary>Builds water that is more or less white with air, from 0 to 1.</summary>
    public Form Foaming(double white, Action build)
    {
        int first = Vertices.Count;
        build();
        for (int i = first; i < Vertices.Count; i++) Aerate(i, white);
        return this;
    }

    /// <summary>An oval on water, so many metres to each side: white in its middle and clear at its edge.</summary>
    public Form Foam(Point middle, double along, double across, double white = 1)
    {
        const double Inner = 0.45, Fading = 0.8; // a ring at this share of the way to the edge is still so white
        int corners = Coarse ? 8 : 18, centre = Add(V(middle), Vector3.UnitY), first = centre + 1;
        Aerate(centre, white);
        for (int i = 0; i < corners; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / corners);
            Aerate(Add(V((middle.X + along * Inner * cos, middle.Y, middle.Z + across * Inner * sin)), Vector3.UnitY), white * Fading);
            Add(V((middle.X + along * cos, middle.Y, middle.Z + across * sin)), Vector3.UnitY);
        }
        for (int i = 0; i < corners; i++)
        {
            int here = first + 2 * i, next = first + 2 * ((i + 1) % corners);
            Triangle(centre, next, here);
            Quad(here, next, next + 1, here + 1);
        }
        return this;
    }

    private void Aerate(int vertex, double white)
    {
        ref Vertex c = ref AllVertices[vertex];
        c.Surface.Wear = Byte((float)white);
        c.Color.R = Mix(c.Color.R, foam.R);
        c.Color.G = Mix(c.Color.G, foam.G);
        c.Color.B = Mix(c.Color.B, foam.B);

        byte Mix(byte clear, byte full) => (byte)double.Lerp(clear, full, white * 0.6);
    }
}
