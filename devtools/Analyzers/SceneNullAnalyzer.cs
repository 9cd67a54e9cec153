using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

namespace DevTools.Analyzers;

/// <summary>
/// Finds null tests that look at the reference only. The engine's scene objects and components live on in memory after they were destroyed,
/// and only their own operators know that they are gone.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class SceneNullAnalyzer : DiagnosticAnalyzer
{
    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } =
        ImmutableArray.Create(Rules.SceneNullRule, Rules.SceneInterfaceNullRule, Rules.TestedTwiceRule);

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterCompilationStartAction(Begin);
    }

    private static void Begin(CompilationStartAnalysisContext context)
    {
        var types = SceneTypes.Of(context.Compilation);
        if (types == null) return;
        context.RegisterOperationAction(c => TestOperator(c, types),
            OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment);
        context.RegisterOperationAction(c => TestConstant(c, types), OperationKind.ConstantPattern);
        context.RegisterOperationAction(c => TestProperties(c, types), OperationKind.RecursivePattern);
    }

    private static void TestOperator(OperationAnalysisContext context, SceneTypes types)
    {
        (IOperation tested, string sign) = context.Operation switch
        {
            IConditionalAccessOperation access => (access.Operation, "?."),
            ICoalesceOperation choice => (choice.Value, "??"),
            _ => (((ICoalesceAssignmentOperation)context.Operation).Target, "??="),
        };
        // What was looked up this moment is alive or null, so nothing can be missed.
        if (!IsLookup(types, tested)) Report(context, types, tested.Type, sign);
    }

    private static void TestConstant(OperationAnalysisContext context, SceneTypes types)
    {
        var pattern = (IConstantPatternOperation)context.Operation;
        if (pattern.Value.ConstantValue is not { HasValue: true, Value: null } || IsLookup(types, TestedBy(pattern))) return;
        Report(context, types, pattern.InputType, pattern.Parent is INegatedPatternOperation ? "is not null" : "is null");
    }

    private static void TestProperties(OperationAnalysisContext context, SceneTypes types)
    {
        var pattern = (IRecursivePatternOperation)context.Operation;
        bool namesItsType = pattern.Syntax is RecursivePatternSyntax { Type: not null };
        if (namesItsType) return;
        bool isTestedNext = IsTestedNext(pattern);
        if (!IsLookup(types, TestedBy(pattern)))
        {
            if (!isTestedNext) Report(context, types, pattern.InputType, "is { }");
        }
        else if (isTestedNext && types.IsSceneThing(pattern.InputType))
            context.ReportDiagnostic(Diagnostic.Create(Rules.TestedTwiceRule, pattern.Syntax.GetLocation(), pattern.DeclaredSymbol!.Name));
    }

    /// <summary>The value that a whole pattern is held against; null for a part of a larger pattern.</summary>
    private static IOperation? TestedBy(IPatternOperation pattern)
    {
        IOperation? parent = pattern.Parent;
        if (parent is INegatedPatternOperation) parent = parent.Parent;
        return (parent as IIsPatternOperation)?.Value;
    }

    private static bool IsLookup(SceneTypes types, IOperation? tested)
    {
        while (tested is IConversionOperation conversion) tested = conversion.Operand;
        return tested switch
        {
            IInvocationOperation call => types.IsLookup(call.TargetMethod),
            IPropertyReferenceOperation reading => types.IsLookup(reading.Property),
            _ => false,
        };
    }

    /// <summary>
    /// Whether the pattern's variable is tested at once, as in "found is { } thing &amp;&amp; thing" and "found is not { } thing ||
    /// !thing".
    /// </summary>
    private static bool IsTestedNext(IRecursivePatternOperation pattern)
    {
        if (pattern.DeclaredSymbol is not { } declared) return false;
        bool isNegated = pattern.Syntax.Parent is UnaryPatternSyntax;
        if ((isNegated ? pattern.Syntax.Parent!.Parent : pattern.Syntax.Parent) is not IsPatternExpressionSyntax test) return false;
        ExpressionSyntax? next = FollowingOperand(test);
        if (isNegated) next = (next as PrefixUnaryExpressionSyntax)?.Operand;
        return next is IdentifierNameSyntax name && name.Identifier.ValueText == declared.Name;
    }

    /// <summary>The next operand in a chain of "and" or "or", which leans to the left.</summary>
    private static ExpressionSyntax? FollowingOperand(ExpressionSyntax operand)
    {
        if (operand.Parent is not BinaryExpressionSyntax chain) return null;
        if (chain.Left == operand) return chain.Right;
        return chain.Parent is BinaryExpressionSyntax longer && longer.Left == chain ? longer.Right : null;
    }

    private static void Report(OperationAnalysisContext context, SceneTypes types, ITypeSymbol? type, string sign)
    {
        if (type == null) return;
        DiagnosticDescriptor? rule =
            types.IsSceneThing(type) ? Rules.SceneNullRule : types.IsSceneInterface(type) ? Rules.SceneInterfaceNullRule : null;
        if (rule != null) context.ReportDiagnostic(Diagnostic.Create(rule, context.Operation.Syntax.GetLocation(), sign, type.Name));
    }
}
