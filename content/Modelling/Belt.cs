namespace Kr.Content.Modelling;

/// <summary>A closed line round wheels: where the shoes of a track and the slats of a conveyor lie.</summary>
public static class Belt
{
    /// <summary>Places at equal steps, counter-clockwise in side view, each with its direction. The slack upper run sags.</summary>
    public static (Vector2 At, Vector2 Along)[] Around(int steps, double sag, params (double X, double Y, double R)[] wheels)
    {
        List<Vector2> line = Wrapped(wheels);
        float total = Length(line), walked = 0;
        var places = new (Vector2, Vector2)[steps];
        int segment = 0;
        for (int i = 0; i < steps; i++)
        {
            float want = total * i / steps, length;
            while (walked + (length = Vector2.Distance(line[segment], line[(segment + 1) % line.Count])) < want)
            {
                walked += length;
                segment++;
            }
            Vector2 a = line[segment], along = Vector2.Normalize(line[(segment + 1) % line.Count] - a), at = a + along * (want - walked);
            bool isUpperRun = along.X < -0.9f && length > 0.5f;
            float t = (want - walked) / length;
            if (isUpperRun) at.Y -= (float)sag * 4 * t * (1 - t);
            places[i] = (at, along);
        }
        return places;
    }

    private static float Length(List<Vector2> line)
    {
        float total = 0;
        for (int i = 0; i < line.Count; i++) total += Vector2.Distance(line[i], line[(i + 1) % line.Count]);
        return total;
    }

    private static List<Vector2> Wrapped((double X, double Y, double R)[] wheels)
    {
        var line = new List<Vector2>();
        for (int i = 0; i < wheels.Length; i++)
        {
            (double X, double Y, double R) before = wheels[(i + wheels.Length - 1) % wheels.Length];
            (double X, double Y, double R) wheel = wheels[i];
            (double X, double Y, double R) after = wheels[(i + 1) % wheels.Length];
            double from = Tangent(before, wheel), to = Tangent(wheel, after);
            while (to < from) to += Math.Tau;
            if (to - from > Math.PI * 1.5) to = from;
            int steps = Math.Max(1, (int)((to - from) / 0.12));
            for (int s = 0; s <= steps; s++)
            {
                var (sin, cos) = Math.SinCos(from + (to - from) * s / steps);
                line.Add(new((float)(wheel.X + wheel.R * cos), (float)(wheel.Y + wheel.R * sin)));
            }
        }
        return line;
    }

    /// <summary>The angle at which the belt leaves one wheel and meets the next.</summary>
    private static double Tangent((double X, double Y, double R) from, (double X, double Y, double R) to)
    {
        double x = to.X - from.X, y = to.Y - from.Y;
        return Math.Atan2(y, x) - Math.Acos((from.R - to.R) / Math.Sqrt(x * x + y * y));
    }
}
