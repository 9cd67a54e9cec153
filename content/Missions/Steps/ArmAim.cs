namespace Kr.Content.Missions;

/// <summary>Where a place lies to an arm that swings, such as a digger's or a crane's.</summary>
internal static class ArmAim
{
    /// <summary>Metres by which a place lies to the right of an arm, or to the left below 0; all the way to it behind the arm.</summary>
    /// <param name="arm">Its direction.</param>
    public static float Aside(Vector2 way, Vector2 arm)
    {
        float aside = way.X * arm.Y - way.Y * arm.X;
        return Vector2.Dot(arm, way) > 0 ? aside : MathF.CopySign(way.Length(), aside);
    }

    /// <summary>Radians by which an arm points to the right of a place.</summary>
    public static float AngleBetween(Vector2 arm, Vector2 way) =>
        MathF.Atan2(arm.X * way.Y - arm.Y * way.X, Vector2.Dot(arm, way));
}
