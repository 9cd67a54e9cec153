namespace Kr.Content.Modelling;

/// <summary>
/// Lays the skin of a posed body over its joints. Near an elbow or a knee both parts turn by a share of the way, and so stay one limb,
/// however far it is bent. Whoever bends his back has a round one, and his shirt hangs from the hips.
/// </summary>
internal static class SoftSkin
{
    /// <summary>Gives copies of a model's vertices, part after part, their places for the pose that it has now.</summary>
    public static void Lay(Model model, Matrix4x4 frame, Span<Vertex> copies)
    {
        int next = 0;
        foreach (Part part in model.Parts)
        {
            Matrix4x4 outer = (part.Parent?.Frame ?? Matrix4x4.Identity) * frame;
            Part? lower = model.Parts.Find(other => other.Parent == part && other.Soft > 0 && !Rises(other));
            Quaternion turn = TurnOf(part);
            Quaternion bend = lower is null ? Quaternion.Identity : TurnOf(lower);
            foreach (Vertex own in part.Form.Vertices)
            {
                Vector3 place = own.Position;
                Vector3 normal = own.Normal;
                if (lower is not null) Bend(ref place, ref normal, lower, place - lower.Joint, bend);
                Quaternion turned = part.Soft > 0 ? Quaternion.Slerp(Quaternion.Identity, turn, Follows(part, own.Position)) : turn;
                place = Vector3.Transform(place, turned) + part.Joint;
                normal = Vector3.Transform(normal, turned);
                ref Vertex copy = ref copies[next++];
                copy.Position = Vector3.Transform(place, outer);
                copy.Normal = Vector3.Normalize(Vector3.TransformNormal(normal, outer));
            }
        }
    }

    private static void Bend(ref Vector3 place, ref Vector3 normal, Part lower, Vector3 fromJoint, Quaternion bend)
    {
        float share = Follows(lower, fromJoint);
        if (share <= 0) return;
        Quaternion turned = Quaternion.Slerp(Quaternion.Identity, bend, share);
        place = lower.Joint + Vector3.Transform(fromJoint, turned);
        normal = Vector3.Transform(normal, turned);
    }

    /// <summary>A limb hangs from its joint; a chest rises from the waist.</summary>
    private static bool Rises(Part part) => part.Joint.Y > 0;

    /// <summary>How far skin turns with the part at a joint: half the way beside it, and all of it farther along that part.</summary>
    private static float Follows(Part outer, Vector3 fromJoint)
    {
        float along = Rises(outer) ? fromJoint.Y : -fromJoint.Y;
        float share = Math.Clamp(0.5f + along / (2 * (float)outer.Soft), 0, 1);
        return share * share * (3 - 2 * share);
    }

    private static Quaternion TurnOf(Part part) => Quaternion.CreateFromRotationMatrix(part.Turned);
}
