/*
 * Writes the frame rate, rounded to a whole number, into a label at each update, and does nothing
 * without a label.
 */
namespace Kr.UI;

/// <summary>A label that shows the frame rate.</summary>
[Unused]
public sealed class KrUIFPS : KrBehaviour
{
    public KrUIText? text;

    public KrUIFPS() => initOrder = InitOrder.Start;

    public override void Init() => RegisterForUpdate(KrAdministration.Instance);

    public override void OnUpdate()
    {
        if (text) text.Content = $" FPS: {KrAdministration.FPS:F0}";
    }
}
