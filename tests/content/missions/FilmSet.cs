using System.Numerics;
using Kr.Content.Modelling;

namespace Content.Tests;

/// <summary>What was built, as rays meet it at a moment of its film: what stands still, people, and each part where it is then.</summary>
internal sealed class FilmSet
{
    private readonly RayTree still;
    private readonly List<(MovingPart Part, FilmSet Set)> moving;

    public FilmSet(Form form)
    {
        Form[] all = [form, .. form.Groups.Values];
        still = new([.. all.SelectMany(static part => part.Triangles.Select(i => part.Vertices[i].Position))]);
        moving = form.MovingParts.ConvertAll(static part => (part, new FilmSet(part.Form)));
    }

    /// <summary>Where a part is; null while it isn't there.</summary>
    public static Matrix4x4? PoseOf(MovingPart part, double seconds)
    {
        if (part.Motion(seconds) is not { } pose) return null;
        Matrix4x4 own = Matrix4x4.CreateFromQuaternion(pose.Turn);
        own.Translation = pose.Place;
        return own * part.Frame;
    }

    /// <summary>Something that never moves stands between two places.</summary>
    public bool IsStillBetween(Vector3 from, Vector3 to) => still.Hits(from, Vector3.Normalize(to - from), Vector3.Distance(from, to));

    /// <summary>Something is between two places at this moment.</summary>
    public bool Hits(Vector3 from, Vector3 to, double seconds) => IsStillBetween(from, to)
        || moving.Exists(one => PoseOf(one.Part, seconds) is { } pose && Matrix4x4.Invert(pose, out Matrix4x4 back)
            && one.Set.Hits(Vector3.Transform(from, back), Vector3.Transform(to, back), seconds));
}
