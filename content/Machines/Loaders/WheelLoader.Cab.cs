namespace Kr.Content.Machines;

// Drivers do not shrink with their machines: small ones have higher cabs.
internal abstract partial class WheelLoader
{
    /// <summary>Height of the lowest step, which stays where it is.</summary>
    private const double LowestStep = 0.44;

    /// <summary>Height of the cab with its steps, as a share of the usual one.</summary>
    protected virtual double CabHeight => 1;

    private double InCab(double height) => CabHeight == 1 ? height : LowestStep + (height - LowestStep) * CabHeight;

    private void AddCab(Form f, Make make)
    {
        if (CabHeight == 1)
        {
            CabAndSteps(f, make);
            return;
        }
        Matrix4x4 stretch = Matrix4x4.CreateScale(1, (float)CabHeight, 1, new Vector3(0, (float)LowestStep, 0));
        f.Within(stretch, () => CabAndSteps(f, make));
    }
}
