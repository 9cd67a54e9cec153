/*
 * Reports simple assignments whose right side is a tuple literal and whose left side is a tuple or
 * a declaration such as var (a, b). Test lets two forms pass when the left side is a tuple: one
 * where a value reads another place's target, and one in a constructor that only stores its
 * parameters. Both are judged by syntax alone, without asking for symbols.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace DevTools.Analyzers;

/// <summary>Finds "(a, b) = (1, 2)", where the reader has to count to know which value goes where.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class TupleAssignmentAnalyzer : DiagnosticAnalyzer
{
    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(Rules.TupleAssignmentRule);

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterSyntaxNodeAction(Test, SyntaxKind.SimpleAssignmentExpression);
    }

    private static void Test(SyntaxNodeAnalysisContext context)
    {
        var assignment = (AssignmentExpressionSyntax)context.Node;
        if (assignment.Right is not TupleExpressionSyntax values) return;
        if (assignment.Left is TupleExpressionSyntax targets && (IsSwap(targets, values) || StoresParameters(assignment, values))) return;
        if (assignment.Left is TupleExpressionSyntax or DeclarationExpressionSyntax)
            context.ReportDiagnostic(Diagnostic.Create(Rules.TupleAssignmentRule, assignment.GetLocation()));
    }

    /// <summary>Whether a value reads what another place of the same tuple overwrites, so that all must change at once.</summary>
    private static bool IsSwap(TupleExpressionSyntax targets, TupleExpressionSyntax values)
    {
        // Pairs at the same place don't count. In (a, b) = (b, a) value 1 reads target 0, so it
        // passes; in (a, b) = (a + 1, 2) only a's own place reads a, so it is reported.
        for (int target = 0; target < targets.Arguments.Count; target++)
            for (int value = 0; value < values.Arguments.Count; value++)
                if (value != target && Reads(values.Arguments[value].Expression, targets.Arguments[target].Expression)) return true;
        return false;
    }

    /// <summary>
    /// Searches the whole value, so a is also found inside a + 1.
    /// </summary>
    private static bool Reads(ExpressionSyntax value, ExpressionSyntax target) =>
        value.DescendantNodesAndSelf().Any(part => part.IsEquivalentTo(target, topLevel: false));

    private static bool StoresParameters(AssignmentExpressionSyntax assignment, TupleExpressionSyntax values)
    {
        if (assignment.FirstAncestorOrSelf<ConstructorDeclarationSyntax>() is not { } constructor) return false;
        // Each value must be a bare parameter name: (x, 0) or (x + 1, y) doesn't pass.
        return values.Arguments.All(value => value.Expression is IdentifierNameSyntax name
            && constructor.ParameterList.Parameters.Any(parameter => parameter.Identifier.ValueText == name.Identifier.ValueText));
    }
}
