namespace Kr.VisualFx;

/// <summary>Lends the flares of lamps: those that come back wait for the next lamp that needs one.</summary>
public sealed class KrQuellumPool : KrBehaviour
{
    private static KrQuellumPool? instance;

    /// <summary>One for each <see cref="FlareType"/>; null for lights that don't exist.</summary>
    public Template?[] templates = [];

    private Stack<KrQuellumReference>[] pools = [];

    [Unused] public static KrQuellumPool? Instance => instance ? instance : null;

    public override void Init()
    {
        if (instance && instance != this) Log.Error("There is more than one flare Pool in the Scene. Check this!", Object);
        instance = this;
        pools = [.. Enum.GetValues<FlareType>().Select(static _ => new Stack<KrQuellumReference>())];
        Fill(FlareType.TrafficLight, 90);
        Fill(FlareType.StreetLamp, 220);
        Fill(FlareType.SpeedTrapFlash, 1);
    }

    private void Fill(FlareType fxType, int count)
    {
        if (TemplateOf(fxType) is not { } template) return;
        for (; count > 0; count--) RecycleFlare(fxType, Create(template));
    }

    /// <summary>As <see cref="GetFlare"/>, in a world with or without a pool.</summary>
    public static KrQuellumReference? Borrow(FlareType fxType) => instance ? instance.GetFlare(fxType) : null;

    /// <summary>Returns a borrowed light, if both it and the pool still exist.</summary>
    public static void GiveBack(FlareType fxType, KrQuellumReference? flare)
    {
        if (instance && flare) instance.RecycleFlare(fxType, flare);
    }

    /// <summary>A light that is off; null when there is none of the type.</summary>
    public KrQuellumReference? GetFlare(FlareType fxType)
    {
        if (pools[(int)fxType].TryPop(out KrQuellumReference? flare)) return flare;
        if (TemplateOf(fxType) is { } template) return Create(template);
        Log.Warning("trying to instantiate unassigned flare type", Object);
        return null;
    }

    public void RecycleFlare(FlareType fxType, KrQuellumReference flare)
    {
        flare.Transform.SetParent(Transform, keepWorld: false);
        flare.Transform.ResetLocal();
        flare.Enabled = false;
        pools[(int)fxType].Push(flare);
    }

    private Template? TemplateOf(FlareType fxType) => templates.ElementAtOrDefault((int)fxType);

    private KrQuellumReference Create(Template template)
    {
        SceneObject made = template.Create(parent: Object);
        KrQuellumReference flare = made.Add<KrQuellumReference>(static f => f.Enabled = false);
        flare.Initialize();
        return flare;
    }
}
