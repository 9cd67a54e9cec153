using System.Reflection;
using Kr;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>The largest classes keep their size: each field more makes all of their files harder to read.</summary>
public sealed class ClassSizeTests
{
    private const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public
        | BindingFlags.NonPublic;

    private const int MostFields = 60;

    /// <summary>These had more already when the limit came, and got a little room.</summary>
    private static readonly Dictionary<Type, int> large = new()
    {
        [typeof(KrMovementComponent)] = 160, // more than half of them are what a template may set
        [typeof(KrVisualFxSystem)] = 130,
        [typeof(KrDiggingComponent)] = 100,
        [typeof(KrMachine)] = 90,
        [typeof(KrUIHUDController)] = 80,
        [typeof(KrCameraManager)] = 80,
        [typeof(KrInputManager)] = 80,
    };

    [Fact]
    public void What_is_added_to_a_large_class_gets_a_class_of_its_own()
    {
        IEnumerable<string> grown =
            from type in typeof(KrMachine).Assembly.GetTypes()
            where !type.Name.Contains('<') // made by the compiler
            let fields = type.GetFields(Own).Count(static field => !field.IsLiteral)
            let most = large.GetValueOrDefault(type, MostFields)
            where fields > most
            select $"{type.Name} has {fields} fields, not {most} at most: give some a class of their own, or raise the number and say why.";
        Assert.Empty(grown);
    }
}
