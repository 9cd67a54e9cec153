namespace Kr.UI;

/// <summary>A bar and a label that show how full the heap of the game's objects is.</summary>
[Unused]
public sealed class KrUIMemory : KrBehaviour
{
    public Image? bar;
    public KrUIText? text;

    /// <summary>0 to 1.</summary>
    public float memoryUsage;

    public KrUIMemory() => initOrder = InitOrder.Start;

    public override void Init() => RegisterForUpdate(KrAdministration.Instance);

    public override void OnUpdate()
    {
        memoryUsage = KrMemory.Now().heapUsage / 100;
        if (bar) bar.FillAmount = memoryUsage;
        if (text) text.Content = $"Memory usage: {memoryUsage * 100:F0}%";
    }
}
