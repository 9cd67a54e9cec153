using System.Numerics;

namespace Kr.Content.World;

/// <summary>
/// The body of an animal: chains of bones that have grown together under one skin. From afar, each bone is a plain cone. It looks
/// along +x.
/// </summary>
/// <param name="cell">Metres between the corners of the skin.</param>
/// <param name="dye">Gives a place of the skin another colour than its bone has.</param>
/// <param name="hair">Metres to which its hair grows. None does on animals that nobody sees from near.</param>
internal sealed class Hide(double cell, Func<Vector3, Finish, Finish>? dye = null, double hair = 0)
{
    private const int SidesFromAfar = 5;

    private readonly List<(Finish Finish, double Web, (Point At, double Radius)[] Joints)> chains = [];

    /// <param name="web">Metres from the corner between this chain and those before it within which the skin fills that corner.</param>
    public Hide Add(Finish finish, double web, params (Point At, double Radius)[] joints)
    {
        chains.Add((finish, web, joints));
        return this;
    }

    /// <summary>The same on the right and on the left.</summary>
    public Hide AddPair(Finish finish, double web, params (Point At, double Radius)[] joints) => Add(finish, web, joints)
        .Add(finish, web, [.. joints.Select(static joint => (new Point(joint.At.X, joint.At.Y, -joint.At.Z), joint.Radius))]);

    public void Build(Form f)
    {
        if (f.Coarse)
        {
            BuildFromAfar(f);
            return;
        }
        var skin = new ClosedSkin(new((float)cell), dye);
        foreach (var (finish, web, joints) in chains) skin.Add(finish, web, joints);
        if (hair <= 0)
        {
            skin.Build(f);
            return;
        }
        var body = new Form();
        skin.Build(body);
        Grow(body);
        f.Copy(body);
    }

    /// <summary>Hair that lies towards the tail and the ground, each a shade lighter or darker than the skin below it.</summary>
    private void Grow(Form body)
    {
        const int Each = 4, Shade = 24;
        const float Lift = 0.22f, Thin = 0.13f;
        var dice = new Dice(body.Vertices.Count);
        foreach (Vertex root in body.Vertices.ToArray())
            for (int i = 0; i < Each; i++)
            {
                float length = (float)(hair * dice.Between(0.6, 1.3));
                var lie = new Vector3(-1, -0.8f, (float)dice.Between(-0.3, 0.3));
                Vector3 side = Vector3.Normalize(Vector3.Cross(root.Normal, lie)), way = Vector3.Cross(side, root.Normal);
                Vector3 from = root.Position + (side * (float)dice.Between(-0.6, 0.6) + way * (float)dice.Between(-0.6, 0.6)) * (float)cell;
                int shade = dice.Next(2 * Shade) - Shade;
                Color32 c = root.Color, colour = new(Shaded(c.R), Shaded(c.G), Shaded(c.B), c.A);
                int first = Add(from - side * Thin * length);
                Add(from + side * Thin * length);
                Add(from + (way + root.Normal * Lift) * length);
                body.Triangle(first, first + 1, first + 2);

                byte Shaded(byte channel) => (byte)Math.Clamp(channel + shade, 0, 255);

                int Add(Vector3 at)
                {
                    body.Vertices.Add(root with { Position = at, Color = colour });
                    return body.Vertices.Count - 1;
                }
            }
    }

    private void BuildFromAfar(Form f)
    {
        foreach (var (finish, _, joints) in chains)
            for (int i = 1; i < joints.Length; i++)
            {
                var (from, first) = joints[i - 1];
                var (to, last) = joints[i];
                Vector3 middle = (Form.V(from) + Form.V(to)) / 2;
                f.Use(dye?.Invoke(middle, finish) ?? finish).Cone(from, to, first, last, SidesFromAfar, 0);
            }
    }

    /// <summary>An eye or the tip of a nose.</summary>
    public static void Ball(Form f, Point at, double radius)
    {
        if (f.Coarse) return;
        f.Lathe((at.X, at.Y - radius, at.Z), (at.X, at.Y, at.Z), 8, (0, 0), (0.3 * radius, 0.71 * radius), (radius, radius),
            (1.7 * radius, 0.71 * radius), (2 * radius, 0));
    }

    /// <summary>An ear or a bill: a limb pressed flat, by so much of its thickness.</summary>
    public static void Flap(Form f, Point at, double flat, double yaw, double pitch, double roll,
        params (Point At, double Radius)[] joints) =>
        f.At(at, () => f.Within(Matrix4x4.CreateScale(1, (float)flat, 1), () => f.Limb(6, joints)), yaw, pitch, roll);
}
