namespace Kr.Content.Modelling;

/// <summary>Water that moves. Where it is mixed with air, the shader lets foam drift or fall.</summary>
public sealed partial class Form
{
    /// <summary>What all water becomes that is full of air.</summary>
    private static readonly Color32 foam = new(222, 229, 230, 255);

    /// <summary>Water and steam that one sees through.</summary>
    private static readonly Finish spray = new(0xE8ECEE, SurfaceKind.Glass);

    private const double Gravity = 9.81;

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

    /// <summary>A ring that spreads over water from whatever has touched it: it catches the light on its crest.</summary>
    public Form Ripple(Point middle, double radius, double white = 0.6)
    {
        const double Slope = 0.035;
        if (Coarse) return this;
        const int Corners = 28;
        int first = Vertices.Count;
        for (int i = 0; i < Corners; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Corners);
            foreach (double away in new[] { radius - Slope, radius, radius + Slope })
                Add(V((middle.X + away * cos, middle.Y, middle.Z + away * sin)), Vector3.UnitY);
            Aerate(first + 3 * i + 1, white);
        }
        for (int i = 0; i < Corners; i++)
        {
            int here = first + 3 * i, next = first + 3 * ((i + 1) % Corners);
            Quad(here, next, next + 1, here + 1);
            Quad(here + 1, next + 1, next + 2, here + 2);
        }
        return this;
    }

    /// <summary>The surface of a pond. Along its edge, for so many metres, one sees the bed.</summary>
    /// <param name="isOpen">True where other water flows in and it is deep.</param>
    public Form Pool(double level, double edge, Flat[] rim, Func<Flat, bool>? isOpen = null)
    {
        double[] ways = Coarse ? [0, 1] : [0, 0.35, 1]; // from the rim to where it is deep
        Vector2[] outline = Contour.Vectors(rim), inner = outline;
        if (Contour.Area(outline) < 0) Array.Reverse(outline);
        int around = outline.Length, last = 0;
        foreach (double way in ways)
        {
            int ring = Vertices.Count;
            inner = way == 0 ? outline : Contour.Inset(outline, (float)(way * edge));
            for (int i = 0; i < around; i++)
                Add(new(inner[i].X, (float)level, inner[i].Y), Vector3.UnitY,
                    dirt: isOpen?.Invoke((outline[i].X, outline[i].Y)) == true ? 0 : (float)(1 - way));
            for (int i = 0; i < around && way > 0; i++)
            {
                int next = (i + 1) % around;
                Quad(last + i, ring + i, ring + next, last + next);
            }
            last = ring;
        }
        foreach (var (i, j, k) in Contour.Triangulate(inner)) Triangle(last + i, last + k, last + j);
        return this;
    }

    /// <summary>
    /// Water that leaves a round mouth and falls onto a level: a soft body that widens and gets thinner, drops that fly beside it, foam
    /// where it strikes, and what splashes up there.
    /// </summary>
    /// <param name="speed">Metres in a second, to each side and up.</param>
    /// <param name="drops">How many ways there are on which drops fly.</param>
    public Form Jet(Point mouth, Point speed, double level, double radius, int drops)
    {
        const double Scatter = 0.09, Thick = 0.009, Haze = 0.3;
        double time = FallTime(speed.Y, mouth.Y - level);
        Point end = (mouth.X + speed.X * time, level, mouth.Z + speed.Z * time);
        double wide = radius * 1.6 + 0.1;
        Foam((end.X, level + 0.006, end.Z), wide * 2.6, wide * 2.4, 0.7).Foam((end.X, level + 0.012, end.Z), wide * 1.4, wide * 1.3);
        var dice = new Dice(drops);
        for (int i = 0; i < (Coarse ? 0 : drops); i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            var aside = new Vector3((float)cos, 0, (float)sin);
            float pace = (float)(1 + dice.Between(-Scatter, Scatter)), outwards = (float)dice.Between(0.05, 0.35);
            Drops(V(mouth) + aside * (float)radius, V(speed) * pace + aside * outwards, level, Thick);
            Vector3 splash = aside * (float)dice.Between(0.2, 1.1) + Vector3.UnitY * (float)dice.Between(0.9, 2.6);
            Drops(V(end) + aside * (float)(wide * 0.7), splash, level, Thick);
        }
        Finish water = finish;
        Use(spray).Veil(V(mouth), V(speed), level, radius).Puff((end.X, level + wide / 2, end.Z), 1.5 * wide, Haze);
        return Use(water);
    }

    /// <summary>The body of a jet, through which one sees more and more.</summary>
    private Form Veil(Vector3 from, Vector3 speed, double level, double radius)
    {
        const int Steps = 14, Sides = 12;
        const double Widens = 1.3, Loosens = 0.05, Dense = 0.95, Thinner = 0.55; // radii and metres in a second of its fall
        double time = FallTime(speed.Y, from.Y - level);
        int steps = Coarse ? 5 : Steps, sides = Coarse ? 6 : Sides, first = Vertices.Count, body = (steps + 1) * (sides + 1);
        Pipe(Fall(from, speed, time, steps), share => (float)(radius * (1 + Widens * share) + Loosens * time * share), sides);
        for (int i = first; i < Vertices.Count; i++)
        {
            double along = (double)((i - first) / (sides + 1)) / steps;
            ref SurfaceVertex surface = ref AllVertices[i].Surface;
            surface.Wear = byte.MaxValue;
            surface.Dirt = Byte((float)along);
            surface.Glow = i - first < body ? Byte((float)(Dense - Thinner * along)) : (byte)1;
        }
        return this;
    }

    /// <summary>
    /// Water that leaves a pipe as thick as a leg: a clear body that thins on its way down and is white only where it strikes, in a
    /// veil of spray.
    /// </summary>
    /// <param name="speed">Metres in a second, to each side and up.</param>
    public Form Gush(Point mouth, Point speed, double level, double radius)
    {
        const int Flying = 16;
        const double White = 0.6;
        return Stream(mouth, speed, level, radius, White).Jet(mouth, speed, level, radius, Flying);
    }

    /// <summary>The body of what is poured. It thins and folds on its way down.</summary>
    /// <param name="white">How much air is in it where it strikes, as in water.</param>
    public Form Stream(Point mouth, Point speed, double level, double radius, double white = 0)
    {
        const int Steps = 24, Sides = 22;
        const double Thinner = 0.25, Fold = 0.09;
        int steps = Coarse ? 6 : Steps, sides = Coarse ? 8 : Sides, first = Vertices.Count;
        Pipe(Fall(V(mouth), V(speed), FallTime(speed.Y, mouth.Y - level), steps), share => (float)(radius * (1 - Thinner * share)), sides);
        for (int i = first; i < first + (steps + 1) * (sides + 1); i++)
        {
            double along = (double)((i - first) / (sides + 1)) / steps, turn = (i - first) % (sides + 1) * Math.Tau / sides;
            ref Vertex c = ref AllVertices[i];
            double fold = Fold * (0.3 + along) * (Math.Sin(5 * turn + 7 * along) + Math.Sin(3 * turn - 11 * along));
            c.Position += c.Normal * (float)(radius * fold);
            if (white > 0) Aerate(i, white * along * along);
        }
        return this;
    }

    /// <summary>Single drops that follow each other on one way, until they reach a level.</summary>
    /// <param name="speed">Metres in a second, to each side and up.</param>
    public Form Drip(Point from, Point speed, double level, double radius)
    {
        Drops(V(from), V(speed), level, radius);
        return this;
    }

    /// <summary>Drops on one way: the shader lets them fly along it, with gaps between them.</summary>
    private void Drops(Vector3 from, Vector3 speed, double level, double radius)
    {
        const int Steps = 9, Sides = 4;
        const float Gaps = 0.9f;
        int first = Vertices.Count, body = (Steps + 1) * (Sides + 1);
        byte phase = (byte)(first * 37);
        Pipe(Fall(from, speed, FallTime(speed.Y, from.Y - level), Steps), _ => (float)radius, Sides);
        for (int i = first; i < Vertices.Count; i++)
        {
            double along = i - first < body ? (double)((i - first) / (Sides + 1)) / Steps : i - first - body <= Sides + 1 ? 0 : 1;
            ref SurfaceVertex surface = ref AllVertices[i].Surface;
            surface.Wear = Byte(Gaps);
            surface.Dirt = phase;
            surface.Glow = Math.Max((byte)1, Byte((float)along));
        }
    }

    /// <summary>The way of something that is thrown, for so many seconds.</summary>
    private static Vector3[] Fall(Vector3 from, Vector3 speed, double seconds, int steps) => [.. Enumerable.Range(0, steps + 1).Select(i =>
    {
        float t = (float)seconds * i / steps;
        return from + speed * t - Vector3.UnitY * (float)(Gravity * t * t / 2);
    })];

    /// <summary>One soft puff of steam or spray: nothing can be seen at its edge.</summary>
    /// <param name="dense">From 0 to 1, in its middle.</param>
    public Form Puff(Point middle, double radius, double dense)
    {
        const int Steps = 8;
        int first = Vertices.Count;
        Lathe(middle, (middle.X, middle.Y + 1, middle.Z), 16, [.. Enumerable.Range(0, Steps + 1).Select(i =>
        {
            (double sin, double cos) = Math.SinCos(i * Math.PI / Steps);
            return new Flat(-radius * cos, i % Steps == 0 ? 0 : radius * sin);
        })]);
        for (int i = first; i < Vertices.Count; i++)
            AllVertices[i].Surface = AllVertices[i].Surface with { Wear = 0, Dirt = 0, Glow = Math.Max((byte)1, Byte((float)dense)) };
        return this;
    }

    /// <summary>Seconds until something is so many metres lower that leaves with a speed upwards.</summary>
    private static double FallTime(double speed, double metres) =>
        (speed + Math.Sqrt(Math.Max(0, speed * speed + 2 * Gravity * metres))) / Gravity;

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
