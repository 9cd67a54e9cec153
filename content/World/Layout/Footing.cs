namespace Kr.Content.World;

/// <summary>The ground on which a solid part of a thing stands in the way of machines.</summary>
/// <param name="Half">Half of its size: to the right of `Along`, and along it.</param>
internal readonly record struct Footing(Vector2 Middle, Vector2 Along, Vector2 Half)
{
    /// <summary>Metres over the ground between which a box is in the way: nobody feels a kerb, and chutes hang higher.</summary>
    private const float Low = 0.35f, High = 3;

    /// <param name="ground">Its height.</param>
    public static List<Footing> Of(in Thing thing, float ground)
    {
        var found = new List<Footing>();
        Matrix4x4 place = thing.Matrix;
        foreach (SolidBox box in thing.Item.Look.Boxes)
        {
            Vector3 middle = Vector3.Transform(box.Middle, place);
            if (middle.Y - box.Size.Y / 2 > ground + High || middle.Y + box.Size.Y / 2 < ground + Low) continue;
            Vector2 along = Vector3.TransformNormal(box.Along, place).OnMap();
            Vector2 across = Vector3.TransformNormal(Vector3.Cross(Vector3.UnitY, box.Along), place).OnMap();
            Vector2 size = new(box.Size.X * across.Length(), box.Size.Z * along.Length());
            found.Add(new(middle.OnMap(), Vector2.Normalize(along), size / 2));
        }
        return found;
    }

    /// <summary>Whether a machine that drives straight from one place to another would touch it.</summary>
    /// <param name="clearance">Metres from the machine's middle to its side.</param>
    public bool IsTouched(Vector2 from, Vector2 to, float clearance)
    {
        Vector2 half = Half + new Vector2(clearance);
        return new Oblong(-half.X, -half.Y, half.X, half.Y).IsCrossed(FromHere(from), FromHere(to));
    }

    private Vector2 FromHere(Vector2 place) =>
        new(Vector2.Dot(place - Middle, Line.Right(Along)), Vector2.Dot(place - Middle, Along));
}
