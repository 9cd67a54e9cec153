/*
 * Checks that Tab moves the focus to the next input field and Shift with Tab to the one before.
 */
using Kr.Engine;

namespace Engine.Tests;

public sealed class CanvasTabTests : CanvasTest
{
    [Fact]
    public void Tab_leads_through_the_fields_and_back()
    {
        InputField[] fields = [.. Enumerable.Range(0, 3)
            .Select(i => Put<Image>(Root, 0, i * 50, 100, 40, $"Field {i}").Object.Add<InputField>())];
        fields[0].Select();
        fields[0].Focus();
        Tap(KeyCode.Tab);
        Assert.True(fields[1].IsFocused && !fields[0].IsFocused);
        Tap(KeyCode.Tab);
        Buttons.Press(KeyCode.LeftShift);
        Tap(KeyCode.Tab);
        Buttons.Release(KeyCode.LeftShift);
        Assert.True(fields[1].IsFocused);

        // Even without the focus this field remains the starting point, so Tab goes on to the next
        // one.
        fields[1].Unfocus();
        Tap(KeyCode.Tab);
        Assert.True(fields[2].IsFocused);
    }
}
