// The dark spot where a foot meets the ground.
in vec2 uv;
in vec4 tint;
out vec4 pixel;

void main() {
  float near = max(0.0, 1.0 - length(uv * 2.0 - 1.0));
  pixel = vec4(0, 0, 0, near * near * (3.0 - 2.0 * near) * tint.a);
}
