import Kivora.Ui

/// Shows a FormField of several lines: FormTextArea { field: page.signature; label: "个性签名" }
AppTextArea {
    required property FormField field

    text: field.text
    errorText: AppStrings.text(field.problem.chinese, field.problem.english)
    onTextChanged: field.text = text
}
